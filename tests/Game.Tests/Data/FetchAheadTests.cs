/*
 * Plays the game from its splash screen and checks what the downloaders for stories, rooms and
 * trend videos queue, keep and delete. Begin installs the content source and waits until the queue
 * has been filled; Queued then shows what is wanted and Has what is on the device. FetchAll lets
 * everything arrive and Finish plays a story to its end, after which the queue moves on. Tests go
 * offline whenever they want to read the queue, because it would drain under a working source.
 * Configuration has to be changed before Begin, since the downloaders work from it at the start.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.MiniGames;
using Lumora.Scenes;
using Lumora.Story;
using Velmoran.AssetManagement;

namespace Lumora.Tests;

/// <summary>Tests which content is downloaded ahead, with the shipped house and invented remote stories: Zudo has three chats and two episodes in
/// turn, and then the special order. Brad has one episode.</summary>
public class FetchAheadTests : PlayedGameTest
{
    /// <summary>
    /// The order in which Zudo's stories follow each other; the expected queues depend on it.
    /// MakeContent marks an id as an episode if it begins with T and otherwise as no episode, so a
    /// new name needs the right first letter.
    /// </summary>
    private static readonly string[] Zudos = ["Chat1", "Tale1", "Chat2", "Tale2", "Chat3", SpecialOrderDataManager.EpisodeId];

    private TrialContent? _content;
    /// <summary>
    /// Replaced by each Begin and kept so that a test can change its trouble while the game runs.
    /// </summary>
    private NotedSource _source = null!;

    protected override GameOptions Options => (_content ??= MakeContent()).Options() with { FirstScene = SplashScreen.Address };

    /// <summary>
    /// Shortens addresses for comparison: "Tales/Chat1/Stage" in "Tales/" becomes "Chat1", and
    /// "Rooms/LivingRoom/Small/View" in "Rooms/" becomes "LivingRoom/Small". An empty folder takes
    /// in the whole queue and keeps the folder names. The queue is read anew at each enumeration.
    /// </summary>
    private static IEnumerable<string> Queued(string folder) => Assets.DownloadManager.BackgroundContentDownloader.Locations
        .Select(static location => location.PrimaryKey).Where(key => key.StartsWith(folder)).Select(key => key[folder.Length..].Replace("/Stage", "").Replace("/View", ""));

    private static bool Has(string address) => Assets.DownloadManager.IsDownloaded(address).Result;

    [TearDown]
    public void RemoveContent()
    {
        Run.Dispose();
        _content!.Dispose();
        _content = null;
    }

    [Test]
    public void OfflineTheGameRunsAndWhatComesNextArrivesWithTheNetwork()
    {
        Begin(SourceTrouble.Offline);
        Assert.That(Queued("Tales/"), Is.EqualTo(["Chat1", "Tale1"]));
        Assert.That(Queued("Rooms/"), Is.EqualTo(["LivingRoom/Small", "LivingRoom"]));
        // Brad's only episode is wanted as soon as he is unlocked and goes behind what was queued
        // before.
        Person.Brad.Unlock();
        Assert.That(Queued("Tales/").Last(), Is.EqualTo("Tale3"));

        List<string> arrived = [];
        EpisodesContentDownloader.EpisodeDownloaded += story => arrived.Add(story.Id);
        FetchAll();
        Assert.That(arrived, Is.EqualTo(["Chat1", "Tale1", "Tale3"]));
        // An id without any story gives false and not an exception.
        Assert.That(new[] { "Tale1", "Tale2", "Unheard" }.Select(id => EpisodesContentDownloader.IsDownloaded(id).Result), Is.EqualTo([true, false, false]));
        Run.Play(async () =>
        {
            var downloader = BackgroundDownloadManager.Get<EpisodesContentDownloader>()!;
            // The size is what remains to be fetched: zero for a story on the device, more for one
            // that isn't.
            Assert.That((await downloader.GetSize(EpisodeStorage.FindConfig("Tale1")!), await downloader.GetSize(EpisodeStorage.FindConfig("Tale2")!) > 0), Is.EqualTo((0L, true)));
        });
        Assert.That(new[] { Room.LivingRoom, Room.Kitchen, Room.Placeholder }.Select(room => RoomsContentDownloader.IsDownloaded(room).Result), Is.EqualTo([true, false, false]));

        Restart();
        Begin(SourceTrouble.Offline);
        Assert.That(Has("Rooms/LivingRoom/Small/View"), Is.False, "the small version makes way for the full one");
        // With the living room complete, only the small version of the next room is still wanted.
        Assert.That(Queued(""), Is.EqualTo(["Rooms/Kitchen/Small"]));
    }

    [Test]
    public void AFinishedStoryLeavesTheDeviceAndTheNextOnesAreQueued()
    {
        Begin(SourceTrouble.None);
        FetchAll();
        // Set before the story ends, so that the newly queued stories stay in the queue to be
        // read.
        _source.Trouble = SourceTrouble.Offline;
        Finish("Tale1");

        Assert.That(Queued("Tales/"), Is.EqualTo(["Chat2", "Tale2"]));
        Assert.That((Has("Tales/Tale1/Stage"), Has("Tales/Chat1/Stage")), Is.EqualTo((false, true)));
    }

    [Test]
    public void AStoryThatAnUpdateHasPutInBeforeFinishedOnesAlsoBringsTheNextUnfinishedOne()
    {
        Begin(SourceTrouble.None);
        FetchAll();
        foreach (var id in (string[])["Chat2", "Tale2"])
            NarrativeDataManager.CompleteStory(EpisodeStorage.FindConfig(id)!);
        _source.Trouble = SourceTrouble.Offline;
        Finish("Tale1");

        Assert.That(Queued("Tales/"), Does.Contain("Chat3"));
    }

    [Test]
    public void TheSpecialOrderIsFetchedWhenItsFeatureOpensAndItsBadgeGivesWayToOnePopup()
    {
        // Borrows a trigger that isn't met at the start, so that the badge feature stays closed
        // until the test opens it.
        FeaturesUnlockConfig.TriggersData[FeatureNames.KittyEventBadge] = FeaturesUnlockConfig.TriggersData[FeatureNames.Inters];
        Begin(SourceTrouble.Offline);
        var announced = 0;
        SpecialOrderDataManager.BadgeDownloaded += () => announced++;
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.KittyEventBadge);
        // The feature is open but its episode isn't here yet, so there is neither a badge nor an
        // announcement.
        Assert.That((Shown(), announced), Is.EqualTo(((false, false), 0)));
        FetchAll();
        Finish("Tale1");
        Assert.That((Shown(), announced), Is.EqualTo(((true, false), 1)));
        // Finishing the special order swaps the badge for the reward popup, and collecting the
        // reward ends that as well.
        Finish(SpecialOrderDataManager.EpisodeId);
        Assert.That(Shown(), Is.EqualTo((false, true)));
        SpecialOrderDataManager.OnRewardCollected();
        Assert.That(Shown(), Is.EqualTo((false, false)));

        static (bool Badge, bool Popup) Shown() => (SpecialOrderDataManager.ShowBadge().Result, SpecialOrderDataManager.ShowRewardPopup);
    }

    [Test]
    public void TheSpecialOrdersEntryComesToTheOpenBoardOnlyWithItsEpisode()
    {
        ConstantsConfig.Instance.FromJson("""{ "_flowType": "Linear" }""");
        FeaturesUnlockConfig.TriggersData[FeatureNames.KittyEventBadge] = FeaturesUnlockConfig.TriggersData[FeatureNames.Inters];
        Begin(SourceTrouble.Offline);
        Run.Play(GoToBoard);
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.KittyEventBadge);
        Assert.That(EntriesSoon(), Is.Zero);
        FetchAll();
        Assert.That(EntriesSoon(), Is.EqualTo(1));

        int EntriesSoon()
        {
            // The list is filled some frames after its cause, so ten steps pass before the entries
            // are counted.
            Run.Step(10, 0.1);
            return GameService.MainGameContainer.GameController!.Orders.TaskList.Items.OfType<SpecialOrderTaskElement>().Count();
        }
    }

    [Test]
    public void TheOtherFlowsGoByTheMissionsList()
    {
        ConstantsConfig.Instance.FromJson("""{ "_flowType": "Linear", "DownloaderSettings": { "EpisodesBufferLength": 2 } }""");
        Json.Overwrite(MissionsConfig.Instance, """{ "_episodes": ["Tale3", "Unheard", "Chat3", "Tale2", "Tale1"] }""");
        Begin(SourceTrouble.Offline);
        Assert.That(Queued("Tales/"), Is.EqualTo(["Tale3", "Chat3", "Tale2"]));
    }

    [TestCase(Room.Kitchen, 1, "Kitchen Bathroom")]
    [TestCase(Room.Study, 1, "Study Rooftop")]
    [TestCase(Room.Study, 2, "Study Rooftop LivingRoom Kitchen Bathroom BackYard")]
    [TestCase(Room.Kitchen, 0, "Kitchen")]
    public void NearTheEndOfTheHouseTheEarlierRoomsAreFetchedToo(Room current, int buffer, string queued)
    {
        ConstantsConfig.Instance.FromJson($$"""{ "DownloaderSettings": { "RoomsBufferLength": {{buffer}}, "RoomsLowResBufferLength": 0 } }""");
        Begin(SourceTrouble.Offline);
        RoomManager.SetCurrent(current);
        // What Begin has queued stays there, so the expectation is the union of both. The new
        // downloader is needed because the first one started from another room.
        var before = Queued("Rooms/").ToArray();
        new RoomsContentDownloader().Init();
        Run.Step(2);
        Assert.That(Queued("Rooms/"), Is.EquivalentTo(before.Union(queued.Split(' ', StringSplitOptions.RemoveEmptyEntries))));
    }

    [Test]
    public void ATrendTicketBringsItsVideosAndAFinishedPoolClearsThem()
    {
        Begin(SourceTrouble.Offline);
        Assert.That(Queued("Sounds/"), Is.EqualTo(["Waltz"]));
        TikTokManager.GainTicket("Second");
        Assert.That(Queued("Sounds/"), Is.EqualTo(["Waltz", "Polka/Fast"]));
        FetchAll();
        TikTokDataManager.SetCompleted("Polkas", "Polka-Fast");
        Assert.That((Has("Sounds/Waltz"), Has("Sounds/Polka/Fast")), Is.EqualTo((true, false)));

        // The ticket for the completed pool is held again, yet after a restart nothing is queued:
        // Waltz is on the device and Polka is no longer wanted.
        TikTokManager.GainTicket("Second");
        Assert.That(TikTokDataManager.Tickets.Count(), Is.EqualTo(2));
        Restart();
        Begin(SourceTrouble.Offline);
        Assert.That(Queued("Sounds/"), Is.Empty);
    }

    /// <summary>
    /// The source is installed before the game runs, so that nothing is fetched under other
    /// conditions. The handler is attached before the start as well, or the event could pass
    /// unnoticed and the wait would not end.
    /// </summary>
    private void Begin(SourceTrouble trouble)
    {
        _source = NotedSource.Install(trouble);
        var isWalked = false;
        EpisodesContentDownloader.Initialized += () => isWalked = true;
        Run.Play(async () =>
        {
            await Reach<MainPage>();
            await Wait.Until(() => isWalked, Game.Running);
        });
    }

    /// <summary>
    /// The id must belong to a known story. A story with a reward ends only after the celebration
    /// has been played through. The last two seconds give the downloaders time to delete and queue.
    /// </summary>
    private void Finish(string id) => Run.Play(async () =>
    {
        var story = EpisodeStorage.FindConfig(id)!;
        StoryManager.RunStory(story, 0);
        if (story.NeedReward)
            await Player.Celebrate();
        await Wait.Until(() => story.IsFinishedOnce && !StoryManager.IsRunning, Game.Running);
        await Wait.Seconds(2, Game.Running);
    });

    /// <summary>
    /// Starts no download itself; the played game does that. It leaves the source working, so a
    /// test that wants to read the queue afterwards must go offline again.
    /// </summary>
    private void FetchAll()
    {
        _source.Trouble = SourceTrouble.None;
        Run.Play(static () => Wait.Until(static () => !Queued("").Any(), Game.Running));
    }

    /// <summary>
    /// Writes story, person and trend settings under Resources, which are there from the start, and
    /// what has to be downloaded under Remote. Pack comes last so that it takes in all of these
    /// files.
    /// </summary>
    private static TrialContent MakeContent()
    {
        var content = new TrialContent();
        string[] all = [.. Zudos, "Tale3"];
        // Each story has one stage with a dialogue that completes at once, which lets Finish run
        // it without any choices.
        foreach (var id in all)
        {
            content.Write($"Resources/Tales/{id}.json", $$"""
                { "$type": "EpisodeConfig", "_id": "{{id}}", "_person": "{{(id == "Tale3" ? "Brad" : "Zudo")}}", "_isEpisode": {{(id[0] == 'T' ? "true" : "false")}}, "_dataReferences": ["Tales/{{id}}/Stage"] }
                """);
            content.Write($"Remote/Tales/{id}/Stage.json", $$"""{ "$type": "ChatStageData", "_project": "Tales/{{id}}/Chat" }""");
            content.Write($"Remote/Tales/{id}/Chat.dialogue", "title: Start\n---\n<<Complete>>\n===\n");
        }
        // The separator closes one quoted entry and opens the next: Chat1 and Tale1 would give
        // "Tales/Chat1", "Tales/Tale1".
        content.Write("Resources/Settings/EpisodeStorage.json", $$"""
            { "_personDatas": ["Stories/Persons/Unknown", "Stories/Persons/Zudo", "Stories/Persons/Brad", "Stories/Persons/Nola"],
              "_episodeList": ["Tales/{{string.Join("\", \"Tales/", all)}}"], "_defaultEpisode": "Stories/EpisodeDefault" }
            """);
        content.Write("Resources/Settings/PersonEpisodesConfig.json", $$"""
            { "_episodes": { "_dictionary": [{ "Key": "Zudo", "Value": ["{{string.Join("\", \"", Zudos)}}"] }, { "Key": "Brad", "Value": ["Tale3"] }] } }
            """);
        // Unheard is a correct item without an animation on purpose. Polka/Fast has a slash in its
        // name and so lies in a folder of its own.
        content.Write("Resources/Settings/TikTokStorage.json", """
            { "_tickets": [{ "_id": "First", "_poolId": "Waltzes" }, { "_id": "Second", "_poolId": "Polkas" }],
              "_poolConfigs": [{ "_id": "Waltzes", "_correctItems": [{ "_trend": "Dance", "_variation": "Waltz" }, { "_variation": "Unheard" }] },
                               { "_id": "Polkas", "_correctItems": [{ "_trend": "Dance", "_variation": "Polka/Fast" }] }],
              "_animationConfigs": [{ "_trend": "Dance", "_variations": [{ "_animation": "Waltz" }, { "_animation": "Polka/Fast" }] }] }
            """);
        content.Write("Remote/Sounds/Waltz.sound.json", "{}");
        content.Write("Remote/Sounds/Polka/Fast.sound.json", "{}");
        content.Pack();
        return content;
    }
}
