using Lumora.Heroine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.MiniGames;
using Lumora.Story;

namespace Lumora.Playthrough;

/// <summary>Tells what each visit has brought that the player never had before.</summary>
public sealed class VisitNews
{
    private const string Thing = "things", House = "pieces of the house", Story = "slices of a story", Look = "looks", Game = "games", Phone = "pages of the phone";
    private const string Prize = "prizes", Album = "pages of the album";

    private readonly HashSet<(string Kind, string Name)> _known = [];
    private readonly Dictionary<(string, DateTime), EventRun> _runs = [];
    private bool _wasEmpty;

    /// <summary>How often two visits in a row have brought nothing.</summary>
    public int Lulls { get; private set; }

    public IEnumerable<EventRun> Runs => _runs.Values;

    /// <summary>How far the player has come in each event, run by run, with the place on its table.</summary>
    public IEnumerable<string> Figures => Runs.GroupBy(static run => (run.Name, run.AllSteps)).Select(static runs =>
        $"{runs.Key.Name}{(runs.Key.AllSteps > 0 ? $", of {runs.Key.AllSteps} steps" : "")}: {string.Join(", ", runs.Select(static run => $"{(run.AllSteps > 0 ? $"{run.Steps}" : "")}{(run.Place is { } place ? $" (place {place})" : "")}".Trim()))}");

    /// <summary>Notes the runs of all events. Called between the player's moves, because a run that begins replaces the record of the last
    /// one.</summary>
    public void Watch()
    {
        foreach (var run in EventRun.All)
        {
            if (!_runs.ContainsKey(run.Id) && _runs.Values.LastOrDefault(last => last.Name == run.Name) is { IsEndSeen: false, Steps: > 0 } unseen)
                throw new Finding($"{run.Name} begins anew, and the player has never been told how the one of {unseen.Start:d MMMM} ended");
            _runs[run.Id] = run;
        }
    }

    /// <summary>Lists the news at the end of a visit.</summary>
    public string Tell()
    {
        Watch();
        var news = Owned.Concat(Prizes).Where(_known.Add).GroupBy(static entry => entry.Kind, static entry => entry.Name).Select(static kind => $"{kind.Count()} {kind.Key} ({string.Join(", ", kind.Take(4))})").ToList();
        var isLull = news.Count == 0 && _wasEmpty;
        Lulls += isLull ? 1 : 0;
        _wasEmpty = news.Count == 0;
        return isLull ? "NOTHING, as the last one" : string.Join(", ", news.DefaultIfEmpty("nothing"));
    }

    private IEnumerable<(string Kind, string Name)> Prizes =>
    [
        .. from run in _runs.Values
           from step in Enumerable.Range(1, run.Steps)
           select (Prize, $"{run.Name} {run.Start:MM-dd} step {step}"),
        .. from run in _runs.Values
           where run.Place is not null
           select (Prize, $"{run.Name} {run.Start:MM-dd} place {run.Place}"),
    ];

    private static IEnumerable<(string Kind, string Name)> Owned =>
    [
        .. from chain in TokensConfig.Chains
           from level in chain.Levels
           where GameService.MainGameContainer.MergeDataManager.IsTokenUnlocked(level.Type, level.Level)
           select (Thing, $"{level.Type}:{level.Level}"),
        .. from config in RoomManager.RoomConfigs
           from task in HouseStorage.GetRoomTasksPackData(config.Room)?.Tasks ?? []
           where task.IsCompleted
           select (House, $"{config.Room} {task.Id}"),
        .. from config in RoomManager.RoomConfigs
           from task in HouseStorage.GetRoomTasksPackData(config.Room)?.Tasks ?? []
           where task.TaskType == TaskType.Decor
           from style in Enumerable.Range(0, 3)
           where HouseDataManager.IsFurniturePurchased(task.Room, task.Id, style)
           select (House, $"{config.Room} {task.Id} in style {style + 1}"),
        .. from story in EpisodeStorage.EpisodeList
           let seen = NarrativeDataManager.StoryData(story.Id)
           where seen != null
           from part in seen.IsCompleted ? [-1, .. seen.CompletedSlices] : seen.CompletedSlices
           select (!story.IsEpisode ? Phone : story.SceneReference.IsValid ? Story : Game, part < 0 ? story.Id : $"{story.Id} part {part + 1}"),
        .. PersonManager.GetUnlockedPersons().Select(static person => (Phone, $"{person}")),
        .. SkinStorage.SkinStorages.SelectMany(static storage => storage.Items).Where(static look => SkinManager.IsSkinPurchased(look.Category, look.Skin)).Select(static look => (Look, look.Skin)),
        .. TikTokDataManager.Instance.Data.PoolDatas.Values.SelectMany(static pool => pool.CompletedTicTokIds).Select(static trend => (Game, $"{trend}")),
        .. CollectionsDataManager.Instance.Data.CollectedTokenCollectionsRewards.Select(static chain => (Album, $"{chain}")),
        .. from room in CollectionsDataManager.Instance.Data.CollectedRoomRewards
           from style in room.Value
           select (Album, $"{room.Key} in style {style}"),
    ];
}
