/*
 * Runs an episode whose scene and banner come from a remote source, which a test can make offline,
 * stalled, failing or well again while the game goes on. Each test prepares a story or a phone
 * page, brings on the trouble, watches what the player is shown, and then lifts the trouble to see
 * the load end as it should. The packed content is shared by the options of a test's game and by
 * its teardown, which ends the game before it deletes the files.
 */
using Lumora.House;
using Lumora.Scenes;
using Lumora.Story;
using Velmoran.AssetManagement;

namespace Lumora.Tests;

/// <summary>Tests of an episode whose scene and banner are not on the device.</summary>
public sealed class RemoteStoryTests : EpisodeTest
{
    private TrialContent? _content;
    private RecordingGpu? _gpu;

    /// <summary>
    /// The content is packed on the first read and kept for later ones, so a restart within a test
    /// finds the same files. The GPU is read afresh each time, so a test must set it before it
    /// restarts.
    /// </summary>
    protected override GameOptions Options => (_content ??= MakeContent()).Options() with { FirstScene = SplashScreen.Address, Gpu = _gpu };

    [TearDown]
    public void RemoveContent()
    {
        Run.Dispose();
        _content!.Dispose();
        (_content, _gpu) = (null, null);
    }

    [Test]
    public void ASceneThatDoesNotComeIsGivenUpOrAskedForAgainAndThenPlays() => Run.Play(async () =>
    {
        var source = NotedSource.Install(SourceTrouble.Offline);
        ExpectedErrors.Add("InternetReachability");
        var story = await Prepare("O1");
        // Only the reference to the scene is replaced, with an address that exists in the remote
        // content alone.
        Json.Overwrite(story, """{ "_sceneReference": "Tales/Far/Scene" }""");
        Earn(50);
        StoryManager.RunStory(story, -1);
        await Answer("Close");
        // Giving up must lead back home: no fade, no blocker, the main page open, the house loaded
        // and no story left.
        await Until(static () => Fade.Progress is null && Scene.FindFirst<Blocker>() == null);
        Assert.That((BasePage.IsOpened<MainPage>(), HouseManager.IsLoaded, StoryManager.Story == null), Is.EqualTo((true, true, true)));

        await Wait.Seconds(1, Game.Running);
        // The same story is run again to show that giving up did not spoil it. The source is still
        // offline at the first Retry, so the question must return; the second Retry comes after
        // the trouble is lifted.
        StoryManager.RunStory(story, -1);
        await Answer("Retry");
        await Wait.Seconds(1, Game.Running);
        await Player.See("Retry", 30);
        source.Trouble = SourceTrouble.None;
        await Answer("Retry");
        await Player.WinEpisode();
        await Leave();
        Assert.That((story.IsFinishedOnce, Scene.FindFirst<BaseEpisodeScene>() == null), Is.EqualTo((true, true)));

        async Task Answer(string button)
        {
            await Player.See(button, 30);
            await Wait.Seconds(1, Game.Running);
            await Player.Tap(button);
        }
    }, limit: 200);

    [Test]
    public void ASceneWhoseFileAnotherProgramHoldsIsAskedForAgain()
    {
        // With a GPU, the scene's pictures are drawn ahead.
        _gpu = new();
        // The game takes its GPU from Options, so it has to start again after the field is set.
        Restart();
        Run.Play(async () =>
        {
            ExpectedErrors.Add("another process");
            var story = await Prepare("O1");
            Json.Overwrite(story, """{ "_sceneReference": "Tales/Far/Scene" }""");
            // On a busy machine the disk is slower than the game's clock allows.
            await Assets.DownloadManager.DownloadDependenciesAsync(story.SceneReference, retryCount: 1000);
            // The bundle is already downloaded, but FileShare.None keeps the game from opening it.
            // The block ends before Retry is tapped, so the second attempt can read the file.
            using (File.Open(Directory.GetFiles(Path.Combine(_content!.DataFolder, "Bundles"), "Tales*").Single(), FileMode.Open, FileAccess.ReadWrite, FileShare.None))
            {
                StoryManager.RunStory(story, -1);
                await Player.See("Retry", 30);
                await Wait.Seconds(1, Game.Running);
            }
            await Player.Tap("Retry");
            await Until(static () => Scene.FindFirst<BaseEpisodeScene>() != null);
        }, limit: 600);
    }

    [Test]
    public void ASceneThatArrivesAfterItsEpisodeWasLeftGoesBack() => Run.Play(async () =>
    {
        var source = NotedSource.Install(SourceTrouble.Stalled);
        var loader = new StorySceneLoader(new("Tales/Far/Scene"), await Prepare("O1"));
        var loading = loader.Load(withInit: true);
        // Once the house is gone the load is under way, so UnLoad meets it halfway. The stalled
        // source neither delivers nor fails until its trouble is lifted.
        await Until(static () => !HouseManager.IsLoaded);
        await Wait.Seconds(1, Game.Running);
        loader.UnLoad();
        source.Trouble = SourceTrouble.None;
        await Until(() => loading.IsCompleted);
        await Wait.NextFrame(Game.Running);
        Assert.That((loading.IsCanceled, Scene.FindFirst<BaseEpisodeScene>() == null), Is.EqualTo((true, true)));
    });

    [Test]
    public void ABannerThatFailsIsTriedAgainInSilence() => Run.Play(async () =>
    {
        await ReachHome();
        var source = NotedSource.Install(SourceTrouble.Failing);
        TrialPhone.Install();
        TrialPhone.PlayAhead();
        Json.Overwrite(TrialPhone.StoryOf(TrialPhone.Begun), """{ "_bannerReference": "Tales/Far/Banner" }""");
        // Listening starts after the set-up, and any line at all breaks the silence that is
        // tested, not only errors.
        List<string> lines = [];
        Log.Written += entry => lines.Add(entry.Text);
        TransitionManager.OpenPage<PhonePage>();
        await Reach<PhonePage>();
        await Wait.Seconds(5, Game.Running);
        var banner = TrialPhone.Cards(Person.Zudo)[2].GetBelow<EpisodeListItemContentView>()!.Get<Image>()!;
        Assert.That(lines, Is.Empty);
        Assert.That((banner.Sprite, Player.Find("Retry")), Is.EqualTo((default(Sprite), default(SceneObject))));

        source.Trouble = SourceTrouble.None;
        // Nobody taps anything here: the page has to ask for the banner again by itself. The 64
        // below is the width of the picture that MakeContent writes.
        await Until(() => banner.Color.A == 1);
        Assert.That(banner.Sprite!.Size.X, Is.EqualTo(64));
    }, limit: 100);

    /// <summary>
    /// The remote scene is built from that of episode 1_1, so it can be played to its end. Both
    /// files must be written before Pack is called.
    /// </summary>
    private static TrialContent MakeContent()
    {
        var content = new TrialContent();
        content.Write("Remote/Tales/Far/Scene.template.json", """{ "from": "Episodes/1_1/Scene" }""");
        content.Write("Remote/Tales/Far/Banner.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="64" height="64" viewBox="0 0 64 64"><rect width="64" height="64" fill="red"/></svg>""");
        content.Pack();
        return content;
    }
}
