/*
 * Checks how missions are built from the configuration, completed by play, paid and repaired after
 * changes. Configure writes a small catalogue of stories and chapters as JSON, and Start sets the
 * flow and calls Init, which builds the current chapter from it; Begin does both in that order.
 * Play completes a mission through the house, the stories or the trend game, and the missions
 * manager has to notice by itself. Tests that need a special state, such as a story already told,
 * set it between Configure and Start.
 */
using System.Reflection;
using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.MiniGames;
using Lumora.Story;
using static Lumora.Meta.MissionsDataManager;

namespace Lumora.Tests;

public class MissionsTests : GameTest
{
    /// <summary>
    /// These constants are the insides of JSON objects without braces, so that Configure can put an
    /// id in front and a test can append a price.
    /// </summary>
    private const string Episode = """ "_missionType": "Episode" """, RoomTask = """ "_missionType": "RoomTask", "_reward": { "_gameResource": [5, "Gems"] } """;
    private const string Trend = """ "_missionType": "ZIRO", "_additionalData": "Dance", "_reward": { "_gameResource": [7, "Bucks"], "_tokens": [["Pie", 3, 2]] } """;

    /// <summary>
    /// A mission with nothing left to play has an empty id but keeps its place, which shows as
    /// extra blanks at that spot.
    /// </summary>
    private static string Listed => string.Join(' ', CurrentChapter!.Missions.Select(static mission => mission.MissionDataId));
    private static TikTokChoiceModel Found => new(new(), new(), isCorrect: true);
    private static List<(TokenType, int)> Gifts => GameService.MainGameContainer.TaskRewardsDataManager.Rewards.ConvertAll(static gift => (gift.TokenType, gift.TokenLevel));
    /// <summary>
    /// The cast gives the tests a list they can add stories to and remove them from; it relies on
    /// the storage holding a real List.
    /// </summary>
    private static List<EpisodeConfig> Catalogue => (List<EpisodeConfig>)EpisodeStorage.EpisodeList;

    [TestCase(GameFlowType.Linear, true)]
    [TestCase(GameFlowType.LinearNoEpisodes, true)]
    [TestCase(GameFlowType.Mergeless, false)]
    public void EachKindIsCompletedByPlayingAndTheLastRewardWaits(GameFlowType flow, bool leavesReward)
    {
        Begin(flow, episodes: 3, [Episode, RoomTask, Trend], [RoomTask, Episode]);
        List<string> heard = [];
        MissionCompleted += mission => heard.Add(GetMissionId(mission));
        ChapterUpdated += () => heard.Add("next");
        var first = CurrentChapter!.Missions;
        Assert.That(first.Select(IsMissionUnlocked), Is.EqualTo([true, false, false]));

        Play(first[0]);
        // The same story again is announced again, hence 1-1 twice below, but the current mission
        // stays the second.
        Play(first[0]);
        Assert.That((UncollectedReward, GetCurrentMission()), Is.EqualTo(((MissionRewardData?)null, first[1])), "the story pays");
        // The right task id in the wrong room must not complete the mission. Nor must the correct
        // choice after it, since no trend has been loaded and the mission is a room task.
        HouseDataManager.CompleteTask(Room.Kitchen, first[1].MissionDataId, 0);
        Announce(nameof(TikTokGameController.CorrectChoiceCompleted), Found);
        Assert.That(GetCurrentMission(), Is.SameAs(first[1]));
        Play(first[1]);
        Play(first[2]);
        // The new chapter is announced before the mission that completed the old one.
        Assert.That(heard, Is.EqualTo(["1-1", "1-1", "1-2", "next", "1-3"]));
        Assert.That(IsMissionUnlocked(first[0]), Is.False);
        // Buys the first mission of the second chapter, to see that the purchase is still there
        // after the restart.
        OnMissionBought(GetCurrentMission()!);

        Restart();
        OnRewardCollected();
        // The second call must not pay again. The trend's 7 bucks and two pies arrive once, and
        // the mergeless flow has nothing to pay.
        OnRewardCollected();
        Assert.That((Listed, GetCurrentMission()!.IsPurchased), Is.EqualTo(("Task-5-1 E2", true)));
        GameService.MainGameContainer.TaskRewardsDataManager.TryGetRewards(out var queued);
        Assert.That((PlayerDataManager.Gems, PlayerDataManager.Bucks, queued?.Count() ?? 0), Is.EqualTo(leavesReward ? (0, 7, 2) : (0, 0, 0)));
    }

    [Test]
    public void TheDefaultFlowHasNoMissions()
    {
        Begin(GameFlowType.Default, episodes: 3, [Episode]);
        // Without a chapter the debug call must simply do nothing.
        CompleteCurrentChapterDebug();
        Assert.That((CurrentChapter, GetCurrentMission()), Is.EqualTo(((MissionChapter?)null, (BaseMissionData?)null)));
    }

    [Test]
    public void WhatIsPlayedRestrictedOrUnknownIsPassedOverAndSoAreChaptersWithNothingLeft()
    {
        HouseStorage.TasksPackDataset.Clear();
        ChoicesReplacementConfig.Instance.FromJson("""{ "_restrictedEpisodes": ["E2"] }""");
        // Of the four stories only E4 can be played: E1 is told, E2 restricted and E3 taken out of
        // the catalogue. With the house tasks gone, chapter 1 has nothing to offer and chapter 2
        // is left with one open mission of three.
        Configure(episodes: 4, [RoomTask, RoomTask], [Episode, Episode, RoomTask], [RoomTask]);
        // Has to follow Configure, which adds E3 to the catalogue as well as to the order of
        // episodes.
        Catalogue.RemoveAll(static story => story.Id == "E3");
        NarrativeDataManager.CompleteStory(EpisodeStorage.FindConfig("E1")!);
        Start(GameFlowType.Linear);

        Assert.That((CurrentChapter!.ChapterId, Listed), Is.EqualTo((2, "E4  ")));
        Assert.That(CurrentChapter.Missions.Select(static mission => mission.IsCompleted), Is.EqualTo([false, true, true]));
        Assert.That((LastCompletedChapter()!.ChapterId, NextUncomplitedChapter(1)!.ChapterId), Is.EqualTo((1, 2)));
        Play(GetCurrentMission()!);
        // Chapter 3 held only a room task and is passed over too. Chapter 4 lies beyond the
        // configured ones, so no unfinished configured chapter is found.
        Assert.That((CurrentChapter.ChapterId, LastCompletedChapter()!.ChapterId, NextUncomplitedChapter(1)), Is.EqualTo((4, 3, (MissionChapter?)null)));
    }

    /// <summary>
    /// The last episode stays out of the rotation: 10 episodes repeat nine, 8 repeat seven and 7
    /// repeat six. A single episode is the exception and fills all seven places.
    /// </summary>
    [TestCase(10, "E1 E2 E3 E4 E5 E6 E7", "E8 E9 E1 E2 E3 E4 E5", "E6 E7 E8 E9 E1 E2 E3")]
    [TestCase(8, "E1 E2 E3 E4 E5 E6 E7", "E1 E2 E3 E4 E5 E6 E7")]
    [TestCase(7, "E1 E2 E3 E4 E5 E6 E1", "E2 E3 E4 E5 E6 E1 E2")]
    [TestCase(1, "E1 E1 E1 E1 E1 E1 E1", "E1 E1 E1 E1 E1 E1 E1")]
    public void AfterTheLastChapterSevenEpisodesComeAtATime(int episodes, params string[] chapters)
    {
        // Seven room tasks priced from 1 to 7 bucks, so the repeated chapters show in which order
        // they take over the prices.
        string[] priced = [.. Enumerable.Range(1, 7).Select(static bucks => $$"""{{RoomTask}}, "_price": { "_gameResource": [{{bucks}}, "Bucks"] }""")];
        Begin(GameFlowType.Linear, episodes, priced, [RoomTask]);
        // Finishes chapter 1 as a whole, and the next call the only mission of chapter 2, which
        // leads to chapter 3, the first beyond the configured ones.
        CompleteCurrentChapterDebug();
        CompleteCurrentMissionDebug();
        foreach (var (round, expected) in chapters.Index())
        {
            var missions = CurrentChapter!.Missions;
            Assert.That((CurrentChapter.ChapterId, Listed), Is.EqualTo((3 + round, expected)));
            // Round 0 has the ids 8 to 14 after the eight configured missions, and round 1 starts
            // at 14. The progress shows no bucks owned against prices of 1 to 7, and each mission
            // pays 25.
            Assert.That(missions.Select(static m => $"{m.MissionId} {m.GetProgressData()} {m.Reward.GameResource.Amount}"),
                Is.EqualTo(Enumerable.Range(0, 7).Select(i => $"{8 + 6 * round + i} (0, {i + 1}) 25")));
            missions.ForEach(Play);
        }
    }

    /// <summary>
    /// The cases are no chapters, no episodes, a chapter without missions, and a trend mission
    /// whose id is a word and which names no trend.
    /// </summary>
    [TestCase("""{ "_chapters": { "_dictionary": [] } }""")]
    [TestCase("""{ "_episodes": [] }""")]
    [TestCase("""{ "_episodes": ["E1"], "_chapters": { "_dictionary": [[1, { "_missions": [] }]] } }""")]
    [TestCase("""{ "_chapters": { "_dictionary": [[1, { "_missions": [{ "_id": "one", "_missionType": "ZIRO" }] }]] } }""")]
    public void WithoutAChapterToBuildThereIsOneLogLine(string settings)
    {
        Configure(episodes: 3, [Episode]);
        // Read over the settings from Configure, so a case only names what it replaces.
        MissionsConfig.Instance.FromJson(settings);
        Start(GameFlowType.Linear);
        Assert.That((GetCurrentMission(), Run.Errors.Count()), Is.EqualTo(((BaseMissionData?)null, 1)));
    }

    [Test]
    public void PricesCountCoinsAndFreeTokensAndSurviveARestart()
    {
        // A price in bucks, one beyond the player's means, one in tokens, and none at all.
        string[] prices = ["""{ "_gameResource": [10, "Bucks"] }""", """{ "_gameResource": [90, "Bucks"] }""", """{ "_token": ["Pie", 2, 3] }""", "{}"];
        Begin(GameFlowType.Linear, episodes: 0, [.. prices.Select(static price => $"""{RoomTask}, "_price": {price}""")]);
        Restart();
        TrialBoard.Save("p2 p2 (p2) p1");
        PlayerDataManager.Set(30, Currency.Bucks, CurrencyBarUpdateType.None);
        // With 30 bucks the first price shows 10 of 10, as progress stops at the price, and the
        // second 30 of 90. The bracketed pie is not counted, so 2 of 3 are there, and an empty
        // price reads 0 of 0.
        Assert.That(CurrentChapter!.Missions.Select(static mission => mission.GetProgressData()), Is.EqualTo([(10, 10), (30, 90), (2, 3), (0, 0)]));
        // A price without a token must read as Unavailable, not as some real token type.
        Assert.That(CurrentChapter.Missions[3].Price.Token.TokenType, Is.EqualTo(TokenType.Unavailable));
    }

    [Test]
    public void AMigrationGivesOpenRoomMissionsTheTasksThatAreFreeNow()
    {
        Begin(GameFlowType.Linear, episodes: 1, [RoomTask, Episode, RoomTask, RoomTask]);
        Play(GetCurrentMission()!);
        Restart();
        // Done outside the missions, so the open room missions have to be handed out anew. The
        // completed Task-5-3 keeps its place, and the two after it get Task-5-2 and Task-5-4.
        HouseDataManager.CompleteTask(Room.Hall, "Task-5-1", 0);
        Migrate();
        Assert.That(Listed, Is.EqualTo("Task-5-3 E1 Task-5-2 Task-5-4"));
    }

    [Test]
    public void WhatWasPlayedInAnotherFlowGivesWayToWhatIsLeftAndStaysPaid()
    {
        string[][] chapters = [[RoomTask, Episode, RoomTask, Episode], [Episode]];
        Begin(GameFlowType.Linear, episodes: 3, chapters);
        Play(GetCurrentMission()!);
        // Buys the second and third missions; the end of the range is exclusive.
        CurrentChapter!.Missions[1..3].ForEach(OnMissionBought);
        PlayElsewhere("E1", "Task-5-1");
        // E1 gives way to E2, E2 to E3 and Task-5-1 to Task-5-2. The purchases belong to the
        // places and not to the contents, so the second and third stay paid.
        Assert.That((Listed, string.Join(' ', CurrentChapter!.Missions.Select(static m => m.IsPurchased))), Is.EqualTo(("Task-5-3 E2 Task-5-2 E3", "False True True False")));

        PlayElsewhere("E2");
        // Only E3 is left for two story places, so the earlier one gets it and the last is empty.
        Assert.That((Listed, GetCurrentMission()!.MissionDataId), Is.EqualTo(("Task-5-3 E3 Task-5-2 ", "E3")));
        // With the house tasks gone and E3 told, neither chapter has anything left, and the flow
        // goes on to the repeated chapter 3.
        HouseStorage.TasksPackDataset.Clear();
        PlayElsewhere("E3");
        Assert.That((CurrentChapter.ChapterId, GetCurrentMission()!.Price.GameResource.Currency), Is.EqualTo((3, Currency.Bucks)), "nothing was left");
        var repeated = Listed;
        PlayElsewhere();
        // Another start without new progress must give the same repeated chapter.
        Assert.That(Listed, Is.EqualTo(repeated));

        void PlayElsewhere(params string[] done)
        {
            // Noted before the restart, so that an emptied house can be emptied again once the
            // settings have been loaded anew.
            var isHouseDone = HouseStorage.TasksPackDataset.Count == 0;
            Restart();
            Configure(episodes: 3, chapters);
            if (isHouseDone)
                HouseStorage.TasksPackDataset.Clear();
            // An id that the catalogue knows is a story; any other is taken as a task of the hall.
            foreach (var id in done)
                if (EpisodeStorage.FindConfig(id) is { } story)
                    NarrativeDataManager.CompleteStory(story);
                else
                    HouseDataManager.CompleteTask(Room.Hall, id, 0);
            Start(GameFlowType.Linear);
        }
    }

    [Test]
    public void WhatFollowsAStoryWaitsForItsLastSlice()
    {
        Configure(episodes: 3, [Episode, RoomTask, Episode, Episode]);
        // E1 gets three slices and the first is told before the flow starts. The two left take up
        // two story places, and E2 comes only after them.
        Slice("E1", 3);
        var first = EpisodeStorage.FindConfig("E1")!;
        first.SliceIndex = 0;
        NarrativeDataManager.CompleteStory(first);
        Start(GameFlowType.Linear);
        Assert.That(Listed, Is.EqualTo("E1 Task-5-3 E1 E2"));
        CurrentChapter!.Missions.ForEach(Play);
        Assert.That(NarrativeDataManager.IsStoryCompleted("E1"));
    }

    /// <summary>The generators matter because later missions ask for tokens that only these make.</summary>
    [Test]
    public void WhoComesFromTheFlowWithoutABoardGetsTheGeneratorsAndTheLikesOnce()
    {
        // Runs on the shipped missions, as Configure is not called.
        Start(GameFlowType.Mergeless);
        Play(GetCurrentMission()!);
        Play(GetCurrentMission()!);
        Assert.That((Gifts.Count, PlayerDataManager.Likes), Is.EqualTo((0, 0)));
        while (CurrentChapter!.ChapterId < 6)
            CompleteCurrentChapterDebug();
        // The second round shows that another start neither adds the gifts again nor repeats the
        // likes.
        for (var start = 0; start < 2; start++)
        {
            Restart();
            Start(GameFlowType.Linear);
            Assert.That(Gifts, Is.EquivalentTo([(TokenType.Purse, 2), (TokenType.Purse, 4), (TokenType.ShoppingBag, 4)]));
            Assert.That(PlayerDataManager.Likes, Is.EqualTo(20 + 10));
        }

        var board = GameService.MainGameContainer;
        // Marks the gifts as unlocked on the board and then empties the queue, with both saved
        // before the restart. The empty queue afterwards shows that generators already on the
        // board are not handed out again.
        foreach (var (type, level) in Gifts)
            board.MergeDataManager.TokenUnlocked(type, level);
        board.MergeDataManager.SaveState();
        board.TaskRewardsDataManager.Rewards.Clear();
        board.TaskRewardsDataManager.SaveData();
        Restart();
        Start(GameFlowType.Linear);
        Assert.That(Gifts, Is.Empty);
    }

    /// <summary>Stories that the catalogue does not have yet are replaced by ones with the planned number of slices.</summary>
    [Test]
    public void TheShippedChaptersBeginWithTheSofaTellEveryStoryInOrderAndFinishTheHouse()
    {
        foreach (var id in MissionsConfig.Episodes.Where(static id => EpisodeStorage.FindConfig(id) == null))
        {
            Add(id);
            Slice(id, id.EndsWith("1_3", StringComparison.Ordinal) ? 2 : 3);
        }
        Start(GameFlowType.Linear);
        Assert.That(GetCurrentMission()!.MissionDataId, Is.EqualTo("Task-5-3"));
        // A repeated chapter has seven missions, so the last shipped chapter has to offer seven
        // prices for them.
        Assert.That(MissionsConfig.Chapters.Values.Last().Missions.Select(static mission => mission.Price.GameResource.Amount), Has.Exactly(7).Positive);
        Assert.That(MissionsConfig.PersonSprites.Keys, Is.EquivalentTo(Enum.GetValues<Person>()));

        List<string> told = [];
        while (CurrentChapter!.ChapterId <= MissionsConfig.Chapters.Count)
        {
            var mission = GetCurrentMission()!;
            // A story with slices fills several missions in a row, so its id is noted only when it
            // differs from the last one.
            if (mission.MissionType == MissionType.Episode && told.LastOrDefault() != mission.MissionDataId)
                told.Add(mission.MissionDataId);
            Play(mission);
        }
        Assert.That(told, Is.EqualTo(MissionsConfig.Episodes));
        Assert.That(told.Select(static id => NarrativeDataManager.IsStoryCompleted(id)), Has.All.True);
        // Collects the tasks of all houses that are still open; none may remain.
        Assert.That(HouseStorage.TasksPackDataset.SelectMany(static house => house.Value.Packs.SelectMany(static pack => pack.Tasks.Keys).Where(id => !HouseDataManager.IsRoomTaskCompleted(house.Key, id))), Is.Empty);
    }

    /// <summary>The player has passed as many chapter numbers as after forty days, with the older stories only.</summary>
    [Test]
    public void WhoWasRepeatingOldStoriesIsToldTheNewOnesToo()
    {
        Start(GameFlowType.Linear);
        // SkipWhile stops at the named story and Skip drops it as well, so the newer ones begin
        // right after it.
        string[] newer = [.. MissionsConfig.Episodes.SkipWhile(static id => id != "EpisodeStory_3_3").Skip(1)];
        // The story's own SliceIndex is the loop variable, because it tells CompleteStory which
        // slice was played. A story without slices is still completed once.
        foreach (var story in MissionsConfig.Episodes.Except(newer).Select(static id => EpisodeStorage.FindConfig(id)!))
            for (story.SliceIndex = 0; story.SliceIndex < Math.Max(1, story.SlicesCount); story.SliceIndex++)
                NarrativeDataManager.CompleteStory(story);
        while (CurrentChapter!.ChapterId < 20)
            CompleteCurrentChapterDebug();
        while (CurrentChapter!.ChapterId <= MissionsConfig.Chapters.Count)
            Play(GetCurrentMission()!);
        Assert.That(newer.Where(static id => !NarrativeDataManager.IsStoryCompleted(id)), Is.Empty);
    }

    /// <summary>
    /// Completes a mission from outside, as playing would: the missions manager itself is not
    /// called, so its listeners are tested too.
    /// </summary>
    private static void Play(BaseMissionData mission)
    {
        if (mission.MissionType == MissionType.RoomTask)
        {
            HouseDataManager.CompleteTask(mission.MissionRoom, mission.MissionDataId, 0);
        }
        else if (mission.MissionType == MissionType.Episode)
        {
            var story = EpisodeStorage.FindConfig(mission.MissionDataId)!;
            // A story without slices is played with index -1, a sliced one with the slice that is
            // due next.
            story.SliceIndex = story.SlicesCount == 0 ? -1 : story.LastUncompletedSliceIndex;
            NarrativeDataManager.CompleteStory(story);
        }
        else
        {
            // The ticket is stored first so that FindTicket has something to find. The loaded
            // level then says which trend is running, and the correct choice after it completes
            // the mission.
            TikTokStorage.Instance.FromJson($$"""{ "_tickets": [{ "_id": "{{mission.MissionDataId}}" }] }""");
            Announce(nameof(TikTokGameController.LoadingCompleted), new TikTokLevelModel(TikTokStorage.FindTicket(mission.MissionDataId)!, [], []));
            Announce(nameof(TikTokGameController.CorrectChoiceCompleted), Found);
        }
    }

    /// <summary>Raises an event of the trend game, as if the player had played a trend.</summary>
    private static void Announce<T>(string what, T value) =>
        ((Action<T>?)typeof(TikTokGameController).GetField(what, BindingFlags.NonPublic | BindingFlags.Static)!.GetValue(null))?.Invoke(value);

    /// <summary>
    /// The id is written through JSON, and the index of -1 marks a story without a chosen slice.
    /// </summary>
    private static void Add(string id)
    {
        var story = new EpisodeConfig { SliceIndex = -1 };
        Json.Overwrite(story, $$"""{ "_id": "{{id}}" }""");
        Catalogue.Add(story);
    }

    /// <summary>
    /// Replaces the story's entry with one of empty slices, as only their number matters here.
    /// </summary>
    private static void Slice(string id, int slices)
    {
        var entry = ((IDictionary<string, EpisodeConfigEntry>)EpisodeConfigs.Configs)[id] = new();
        Json.Overwrite(entry, $$"""{ "_slices": [{{string.Join(',', Enumerable.Repeat("{}", slices))}}] }""");
    }

    /// <summary>Sets up stories named E1, E2 and so on, and missions whose ids count through the chapters.</summary>
    private static void Configure(int episodes, params string[][] chapters)
    {
        var ids = Enumerable.Range(1, episodes).Select(static n => $"E{n}").ToList();
        ids.ForEach(Add);
        // Counts on through all chapters: two missions and then one get the ids 1, 2 and 3. The
        // counter rises while the query runs, so rows may be enumerated only once, by the join
        // below.
        var count = 0;
        var rows = chapters.Select((missions, i) => $$"""[{{i + 1}}, { "_missions": [{{string.Join(',', missions.Select(m => $$"""{ "_id": "{{++count}}", {{m}} }"""))}}] }]""");
        MissionsConfig.Instance.FromJson($$"""{ "_episodes": [{{string.Join(',', ids.Select(static id => $"\"{id}\""))}}], "_chapters": { "_dictionary": [{{string.Join(',', rows)}}] } }""");
    }

    /// <summary>
    /// The flow must be set before Init, which builds the missions according to it.
    /// </summary>
    private static void Start(GameFlowType flow)
    {
        ConstantsConfig.Instance.FromJson($$"""{ "_flowType": "{{flow}}" }""");
        Init();
    }

    private static void Begin(GameFlowType flow, int episodes, params string[][] chapters)
    {
        Configure(episodes, chapters);
        Start(flow);
    }
}
