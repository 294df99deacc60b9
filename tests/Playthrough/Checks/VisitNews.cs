using Lumora.Heroine;
using Lumora.House;
using Lumora.Merge;
using Lumora.MiniGames;
using Lumora.Story;

namespace Lumora.Playthrough;

/// <summary>What each visit has brought that she never had before.</summary>
public sealed class VisitNews
{
    private const string Thing = "things", House = "pieces of the house", Story = "slices of a story", Look = "looks", Game = "games", Phone = "pages of the phone";

    private readonly HashSet<(string Kind, string Name)> _known = [];
    private bool _wasEmpty;

    /// <summary>How often two visits in a row have brought nothing.</summary>
    public int Lulls { get; private set; }

    /// <summary>At the end of a visit.</summary>
    public string Tell()
    {
        var news = Owned.Where(_known.Add).GroupBy(static entry => entry.Kind, static entry => entry.Name).Select(static kind => $"{kind.Count()} {kind.Key} ({string.Join(", ", kind.Take(4))})").ToList();
        var isLull = news.Count == 0 && _wasEmpty;
        Lulls += isLull ? 1 : 0;
        _wasEmpty = news.Count == 0;
        return isLull ? "NOTHING, as the last one" : string.Join(", ", news.DefaultIfEmpty("nothing"));
    }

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
    ];
}
