using Lumora.Data;
using Lumora.Events;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Playthrough;

/// <summary>What a player would tell a friend about, named as the diary counts it.</summary>
public static class Milestones
{
    private const string Named = "a name", PicnicOrder = "first order of the picnic", AlbumChain = "first chain of the album", AlbumRoom = "first room of the album";

    /// <summary>What the player has reached so far: levels, rooms, stories, lessons, and the chains that lie open on the board.</summary>
    public static IEnumerable<string> Reached =>
    [
        .. Enumerable.Range(2, PlayerDataManager.Level - 1).Select(static level => $"level {level}"),
        .. Enumerable.Range(1, BattlePassDataManager.CurrentProgress > 0 ? BattlePassDataManager.GetReachedLevel() : 0).Select(static level => $"lantern {level + 1} of the club"),
        .. Enumerable.Range(2, AdditionalGridEventDataManager.CurrentLevel - 1).Select(static level => $"level {level} of the picnic"),
        .. Rooms.Where(RoomManager.IsUnlocked).Select(static room => $"{room} open"),
        .. Rooms.Where(RoomManager.IsCompleted).Select(Done),
        .. Stories.Where(static story => NarrativeDataManager.IsStoryCompleted(story.Id)).Select(Done),
        .. TutorialController.TutorialFlow.Where(TutorialDataManager.IsTutorialStepCompleted).Select(static lesson => $"lesson {lesson}"),
        .. GameService.GetAllContainers().SelectMany(static board => board.MergeDataManager.GetTokens()).Where(static token => token.Modifier is not (BoxedTokenModifier or HiddenTokenModifier or LockedTokenModifier)).Select(static token => Met(token.Modifier is IceCubeTokenModifier ? TokenType.IceCube : token.Type)),
        .. EventRun.All.SelectMany(OfEvent),
        .. Enum.GetValues<ChampionsCupEventConfig.LeagueType>().Where(static league => ChampionsCupEventManager.IsRunning && league >= ChampionsCupEventManager.LeagueType && league < ChampionsCupEventConfig.LeagueType.Bronze).Select(In),
        .. Having(PlayerDataManager.Name is { Length: > 0 }, Named),
        .. Having(AdditionalGridEventDataManager.IsEventRunning && AdditionalGridEventDataManager.GameContainer!.TaskGenerationSystem.DataManager.GetCompletedTasksCountOverall() > 0, PicnicOrder),
        .. Having(CollectionsDataManager.Instance.Data.CollectedTokenCollectionsRewards.Count > 0, AlbumChain),
        .. Having(CollectionsDataManager.Instance.Data.CollectedRoomRewards.Count > 0, AlbumRoom),
    ];

    /// <summary>All chains that ship, except those that only the club's dearer ticket brings.</summary>
    public static IEnumerable<string> Chains => TokensConfig.Chains.Select(static chain => chain.Levels.First().Type)
        .Where(static chain => chain is not (TokenType.BattlePassProducer or TokenType.BattlePassPoint)).Select(Met);

    /// <summary>The last steps of everything that has an end. With missions there are fewer stories.</summary>
    public static IEnumerable<string> Ends => [.. Rooms.Select(Done), .. Stories.Where(static story => ConstantsConfig.IsDefaultFlow || MissionsConfig.Episodes.Contains(story.Id)).Select(Done)];

    /// <summary>What takes some seasons: the last prize of every event and of the club, and how each of them ends.</summary>
    /// <param name="hasServer">Whether the cup belongs to a server. It goes by the server's clock, on which all these days are a few minutes.</param>
    public static IEnumerable<string> InSeasons(bool hasServer) =>
        [.. CalendarConfig.EventsDates.SelectMany(static dates => new[] { LastStep(dates.Id), End(dates.Id) }), .. Having(!hasServer, In(ChampionsCupEventConfig.LeagueType.Silver)), Named, PicnicOrder, AlbumChain, AlbumRoom];

    /// <summary>Smaller news: a job in the house, a part of a story, a thing on the board that the player never had.</summary>
    public static IEnumerable<string> Novelties =>
    [
        $"job {HouseDataManager.GetCompletedPinsCount()}",
        $"part {NarrativeDataManager.CompletedStoryCount}, {(StoryManager.IsRunning ? "the next begun" : "seen")}",
        .. GameService.MainGameContainer.GameController?.Grid.GetTokenWrappers().Select(static holder => $"{holder.TokenData.Type}:{holder.TokenData.Level}") ?? [],
    ];

    private static IEnumerable<Room> Rooms => RoomManager.RoomConfigs.Select(static config => config.Room);
    private static IEnumerable<EpisodeConfig> Stories => EpisodeStorage.EpisodeList;

    private static IEnumerable<string> OfEvent(EventRun run)
    {
        if (run.AllSteps > 0)
            yield return $"{run.Name} begun";
        if (run.Steps > 0)
            yield return $"first step of {run.Name}";
        if (run.Steps > 0 && run.Steps == run.AllSteps)
            yield return LastStep(run.Name);
        if (run.IsEndSeen)
            yield return End(run.Name);
    }

    private static string[] Having(bool condition, string milestone) => condition ? [milestone] : [];
    private static string LastStep(string name) => $"last step of {name}";
    private static string End(string name) => $"{name} ended";
    private static string In(ChampionsCupEventConfig.LeagueType league) => $"{league} league";
    private static string Met(TokenType chain) => $"first {chain}";
    private static string Done(Room room) => $"{room} done";
    private static string Done(EpisodeConfig story) => $"{story.Id} done";
}
