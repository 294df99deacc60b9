using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.MiniGames;
using Lumora.Story;

namespace Lumora.Meta;

/// <summary>Keeps the current chapter of the missions that the player follows outside the default flow, and marks them as completed.</summary>
public sealed class MissionsDataManager : SingletonCloudSavableDataManager<MissionsDataManager, MissionsData>
{
    private static string _currentTikTokTicketId = "";

    public static event Action? ChapterUpdated;
    public static event Action<BaseMissionData>? MissionBought;
    public static event Action<BaseMissionData>? MissionCompleted;

    public static MissionChapter? CurrentChapter => Record.CurrentChapter;
    /// <summary>The reward of a room task or a trend level that waits for the main page to collect it.</summary>
    public static MissionRewardData? UncollectedReward => Record.UncollectedReward;

    private static MissionsData Record => Instance.Data;
    private static List<BaseMissionData> Missions => CurrentChapter?.Missions ?? [];

    public static void Init()
    {
        if (ConstantsConfig.IsDefaultFlow)
            return;
        var isChanged = Renew();
        if (CurrentChapter is not { ChapterId: not 0, IsCompleted: false })
        {
            FetchNextChapter();
            isChanged = true;
        }
        if (isChanged)
            Instance.Save();
        if (ConstantsConfig.IsLinearFlow)
            MakeUpForOtherFlows();
        HouseDataManager.TaskCompleted += OnRoomTaskCompleted;
        NarrativeDataManager.StoryCompleted += OnStoryCompleted;
        NarrativeDataManager.StoryReCompleted += OnStoryCompleted;
        StoryManager.RunStarted += OnStoryStarted;
        TikTokGameController.LoadingCompleted += static level => _currentTikTokTicketId = level.Ticket.ID;
        TikTokGameController.CorrectChoiceCompleted += OnTrendLevelWon;
    }

    public static BaseMissionData? GetCurrentMission() => Missions.Find(static mission => !mission.IsCompleted);

    public static bool IsMissionUnlocked(BaseMissionData mission) =>
        Missions.IndexOf(mission) is >= 0 and var index && Missions.Take(index).All(static earlier => earlier.IsCompleted);

    /// <summary>The chapter and place of a mission for reports, as in "2-3". Beyond the settings' chapters it is the mission's own id.</summary>
    public static string GetMissionId(BaseMissionData mission)
    {
        foreach (var (chapterId, chapter) in MissionsConfig.Chapters)
            foreach (var (index, config) in chapter.Missions.Index())
                if (config.ID == mission.MissionId)
                    return $"{chapterId}-{index + 1}";
        return mission.MissionId;
    }

    /// <summary>Records that a mission is bought. The caller has taken the price.</summary>
    public static void OnMissionBought(BaseMissionData mission)
    {
        mission.IsPurchased = true;
        Instance.Save();
        MissionBought.Raise(mission);
    }

    /// <summary>Pays the waiting reward. Whoever lets it fly also moves the counter in the top bar.</summary>
    public static void OnRewardCollected()
    {
        if (UncollectedReward is not { } reward)
            return;
        DataFolder.WriteTogether();
        Record.UncollectedReward = null;
        if (reward.GameResource.Currency != Currency.Unknown)
            PlayerDataManager.Adjust(reward.GameResource, GamePlacement.MissionsToDoPopup, CurrencyBarUpdateType.None);
        foreach (var token in reward.Tokens)
            GameService.MainGameContainer.MergeRewardManager.AddRewards(new(token.TokenType, token.Level, token.CustomData), token.Amount);
        Instance.Save();
    }

    /// <summary>The first chapter from this id on that has something left to play, as the settings would build it now.</summary>
    public static MissionChapter? NextUncomplitedChapter(int chapterId) => ChaptersFrom(chapterId).FirstOrDefault(static chapter => !chapter.IsCompleted);
    /// <summary>The last chapter before the first one that has something left to play, as the settings would build it now.</summary>
    public static MissionChapter? LastCompletedChapter() => ChaptersFrom(1).TakeWhile(static chapter => chapter.IsCompleted).LastOrDefault();

    /// <summary>Gives the open room missions their tasks anew, since a new version may have other ones. The caller saves.</summary>
    public static void Migrate()
    {
        if (CurrentChapter is { } chapter)
            ChapterBuilder.Renew(chapter, MissionType.RoomTask);
    }

    public static void CompleteCurrentMissionDebug() => Skip(Missions.Where(static mission => !mission.IsCompleted).Take(1));
    public static void CompleteCurrentChapterDebug() => Skip(Missions);

    /// <summary>
    /// Gives open missions what is left to play now, since the player may have been in another flow. They stay paid, and are completed if nothing is
    /// left. Returns whether anything has changed.
    /// </summary>
    private static bool Renew()
    {
        if (CurrentChapter is not { } chapter)
            return false;
        var before = chapter.Missions.ConvertAll(State);
        ChapterBuilder.Renew(chapter, MissionType.RoomTask);
        // Repeat chapters hold episodes that the player has played already.
        if (MissionsConfig.Chapters.ContainsKey(chapter.ChapterId))
            ChapterBuilder.Renew(chapter, MissionType.Episode);
        foreach (var mission in chapter.Missions)
            mission.IsCompleted |= mission.MissionDataId == "";
        return !before.SequenceEqual(chapter.Missions.Select(State));

        static (Room, string, bool) State(BaseMissionData mission) => (mission.MissionRoom, mission.MissionDataId, mission.IsCompleted);
    }

    /// <summary>Pays what other flows may not have given for completed missions: generators that later missions ask for, and likes.</summary>
    private static void MakeUpForOtherFlows()
    {
        // The waiting reward may contain some of what would be paid here.
        if (UncollectedReward is not null)
            return;
        var rewards = GameService.MainGameContainer.MergeRewardManager;
        foreach (var (chapterId, chapter) in MissionsConfig.Chapters)
            foreach (var token in chapter.Missions.Where(mission => IsBehind(chapterId, mission)).SelectMany(static mission => mission.Reward.Tokens))
                if (rewards.IsMissingGenerator(token.TokenType, token.Level))
                    rewards.AddRewards(new(token.TokenType, token.Level, token.CustomData), token.Amount);

        // The likes are those of the plainest furniture, so that nobody is paid twice.
        var likes = HouseStorage.TasksPackDataset.Values.SelectMany(static room => room.Tasks).Where(static task => task.IsCompleted).Sum(static task => task.Price.MinLikes);
        if (likes > PlayerDataManager.Likes)
            PlayerDataManager.Receive(likes - PlayerDataManager.Likes, Currency.Likes, GamePlacement.MissionsToDoPopup, CurrencyBarUpdateType.None);
    }

    private static bool IsBehind(int chapterId, MissionConfig mission) =>
        chapterId < CurrentChapter?.ChapterId || Missions.Exists(played => played.IsCompleted && played.MissionId == mission.ID);

    private static void Skip(IEnumerable<BaseMissionData> missions)
    {
        if (CurrentChapter is null || ConstantsConfig.IsDefaultFlow)
            return;
        foreach (var mission in missions)
            mission.IsCompleted = mission.IsPurchased = true;
        if (CurrentChapter.IsCompleted)
            FetchNextChapter();
        Instance.Save();
    }

    private static void OnStoryStarted(EpisodeConfig story)
    {
        if (Find(story.Id) is { } mission)
            StoryManager.SetMissionReward(mission.Reward);
    }

    private static void OnStoryCompleted(string storyId) => Complete(Find(storyId), leavesReward: false);
    private static void OnRoomTaskCompleted(Room room, string taskId, bool isDiscount) => Complete(Find(taskId, room), leavesReward: true);

    private static void OnTrendLevelWon(TikTokChoiceModel choice)
    {
        if (_currentTikTokTicketId != "")
            Complete(Find(_currentTikTokTicketId), leavesReward: true);
    }

    /// <summary>The mission with this content. An open one comes first, as a short list of episodes puts one into a repeat chapter twice.</summary>
    private static BaseMissionData? Find(string dataId, Room? room = null) =>
        Missions.Where(mission => mission.MissionDataId == dataId && (room is null || mission.MissionRoom == room)).MinBy(static mission => mission.IsCompleted);

    private static void Complete(BaseMissionData? mission, bool leavesReward)
    {
        if (mission is null)
            return;
        DataFolder.WriteTogether();
        mission.IsCompleted = true;
        if (leavesReward && ConstantsConfig.IsLinearFlow)
            Record.UncollectedReward = new() { GameResource = mission.Reward.GameResource, Tokens = [.. mission.Reward.Tokens] };
        if (CurrentChapter!.IsCompleted)
            FetchNextChapter();
        Instance.Save();
        MissionCompleted.Raise(mission);
    }

    private static void FetchNextChapter()
    {
        do
        {
            var id = (CurrentChapter?.ChapterId ?? 0) + 1;
            if ((ChapterBuilder.Build(id) ?? ChapterBuilder.BuildRepeat(CurrentChapter, ref Record.CurrentRepeatEpisodeId)) is not { } next)
            {
                Log.Error($"[MissionsDataManager] There are no missions: the settings lack chapter {id}, and repeating needs episodes and a mission before it whose id is a number.");
                return;
            }
            Record.CurrentChapter = next;
        }
        while (Record.CurrentChapter.IsCompleted);
        ChapterUpdated.Raise();
    }

    private static IEnumerable<MissionChapter> ChaptersFrom(int chapterId)
    {
        while (ChapterBuilder.Build(chapterId++) is { } chapter)
            yield return chapter;
    }
}
