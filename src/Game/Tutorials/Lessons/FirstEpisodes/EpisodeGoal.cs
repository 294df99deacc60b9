using Lumora.Data;
using Lumora.Merge;
using Lumora.Story;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Tutorials;

/// <summary>An episode to which a lesson leads as soon as the player has its stars.</summary>
internal sealed class EpisodeGoal
{
    private readonly Person _person;
    private readonly string _episodeId;
    private int? _cost;

    public EpisodeGoal(Person person, string episodeId)
    {
        (_person, _episodeId) = (person, episodeId);
        EpisodeConfig.StaticCompleted += _ => _cost = null;
    }

    /// <summary>It exists, and she has not played it. Otherwise there is nothing to lead to.</summary>
    public bool IsOpen
    {
        get
        {
            if (EpisodeConfig.GetEpisodeData(_person, _episodeId) != null)
                return !NarrativeDataManager.IsStoryCompleted(_episodeId);
            Log.Warning($"[Tutorial] {_person} has no episode \"{_episodeId}\"");
            return false;
        }
    }

    public bool IsAvailable => EpisodeConfig.IsAvailable(_person, _episodeId);
    public bool HasStars => PlayerDataManager.Stars >= Cost;

    private int Cost => _cost ??= EpisodeConfig.GetRequiredStars(_person, _episodeId);

    public bool Is(EpisodeConfig story) => story.Person == _person && story.Id == _episodeId;

    /// <summary>Asked before the order has paid.</summary>
    public bool IsReachedWith(TaskData order) =>
        order.MainReward is { HasCurrencyReward: true, Currency: { Currency: Currency.Stars, Amount: var stars } } && PlayerDataManager.Stars + stars >= Cost;

    /// <summary>Nothing else can be pressed from here until the lesson begins or, if it does not, until the order is paid.</summary>
    public static async Task HoldInput(TasksMechanics orders)
    {
        TutorialHighLight.SetTutorialCameraLayer();
        await Wait.Until(() => orders.CurrentCollectingTask == null, Game.Running);
        if (!TutorialController.IsRunning)
            TutorialHighLight.ResetCameraLayer();
    }
}
