using Lumora.Data;
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Tutorials;

/// <summary>An episode to which a lesson leads as soon as the player has enough stars for it.</summary>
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

    /// <summary>Whether the episode exists and has not been completed. Otherwise the lesson has nothing to lead to.</summary>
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

    /// <summary>Waits until everything that the player has begun on the board is over. False if the player has left the board.</summary>
    public static async Task<bool> UntilBoardIsFree()
    {
        if (!IsBoardFree())
            await Wait.Until(static () => BasePage.TopPage is not MergePage || IsBoardFree(), Game.Running);
        return BasePage.TopPage is MergePage;
    }

    private static bool IsBoardFree() => BasePage.IsOpened<MergePage>() && BoardTutorialRunner.IsScreenFree();
}
