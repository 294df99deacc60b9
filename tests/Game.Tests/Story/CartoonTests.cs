/*
 * Plays the intro cartoon and checks skipping, sound, the black cover and errors, and measures the
 * shipped clips. Listen records the cartoon's start, skip and end events in _heard, which the
 * tests use both to wait for a moment and to check the order. Begin leads from the main page into
 * a story and returns once its page is open and the skip panel has been showing for a moment.
 */
using Lumora.MiniGames;
using Lumora.Story;

namespace Lumora.Tests;

public class CartoonTests : EpisodeTest
{
    private static readonly string[] Clips = ["Desk", "Handle", "Train", "Keys", "House", "Wardrobe"];

    private readonly List<string> _heard = [];

    /// <summary>
    /// Looked up anew at each use, so it is the player that is in the scene at that moment.
    /// </summary>
    private static VideoPlayer Screening => Scene.FindFirst<VideoPlayer>()!;

    [SetUp]
    public void Listen()
    {
        _heard.Clear();
        IntroCartoonVideo.Started += _ => _heard.Add("start");
        IntroCartoonVideo.Skipped += _ => _heard.Add("skip");
        IntroCartoonVideo.Completed += _ => _heard.Add("end");
    }

    [Test]
    public void EachPressOfTheSkipButtonEndsOneClipAndTheLastEndsTheFilm() => Run.Play(async () =>
    {
        var presses = new List<(bool WasOffered, string Story)>();
        IntroCartoonStage.SkipClicked += (shown, story) => presses.Add((shown > 0, story));
        await Begin(EpisodeStorage.IntroCartoonStory1!);
        Assert.That(Player.Find("Skip"), Is.Null, "it waits for the first tap");
        await Player.Tap(new Vector2(Screen.Width / 2, 10));
        for (var clip = 1; clip <= 3; clip++)
        {
            // Without this wait a press could fall on the clip that was just skipped, and the
            // presses would no longer match the clips.
            await Until(() => _heard.Count(static what => what == "start") == clip);
            await Wait.Seconds(0.6, Game.Running);
            await Player.Tap("Skip");
        }
        Assert.That(_heard, Is.EqualTo(["start", "skip", "start", "skip", "start", "skip", "end"]));
        Assert.That(presses, Is.EqualTo(Enumerable.Repeat((true, "IntroCartoonStory1"), 3)));
        Assert.That(SkipPanel.ShowingTime, Is.Zero);
        await Leave();
        Assert.That((EpisodeStorage.IntroCartoonStory1!.IsFinishedOnce, Scene.FindFirst<IntroCartoonVideo>()), Is.EqualTo((true, (IntroCartoonVideo?)null)));
    });

    [Test]
    public void AClipFallsSilentWithoutFocusAndIsCoveredWhenItEnds() => Run.Play(async () =>
    {
        await Begin(EpisodeStorage.IntroCartoonStory2!);
        var black = Scene.FindAll<Image>().First(static image => image.Name == "Black");
        Assert.That(((Color)black.Color).A, Is.Zero);

        Run.Game.Application.SetFocus(false);
        // 1.1 seconds are enough to reach silence, and half a second of focus brings back about
        // half the volume.
        await Wait.Seconds(1.1, Game.Running);
        Assert.That(Screening.Volume, Is.Zero);
        Run.Game.Application.SetFocus(true);
        await Wait.Seconds(0.5, Game.Running);
        Assert.That(Screening.Volume, Is.EqualTo(0.5f).Within(0.1f));

        await Until(static () => Screening.Time > Screening.Length - 0.12f);
        Assert.That(((Color)black.Color).A, Is.LessThan(0.3f));
        // The second event marks the change of clip: by then the cover must be dark and the time
        // back near zero, while 0.12 seconds before the end it was still mostly clear.
        await Until(() => _heard.Count == 2);
        Assert.That(((Color)black.Color).A, Is.GreaterThan(0.7f));
        Assert.That(Screening.Time, Is.LessThan(0.1f));
    });

    [Test]
    public void WhatCannotBePlayedIsPassedOverAndAnErrorEndsTheFilmOnce() => Run.Play(async () =>
    {
        ExpectedErrors.Add("There is no clip Video/Lost");
        await Reach<MainPage>();
        var completed = 0;
        var cartoon = Resources.Load<IntroCartoonVideo>("MiniGames/Cartoon/Cartoon1")!.Object.Copy().Get<IntroCartoonVideo>()!;
        // The one clip left has no file behind it, so the film ends without a start. The skip
        // below comes after that end and must not complete it again.
        Json.Overwrite(cartoon, """{ "_clips": [{ "_clipPath": "Video/Lost" }] }""");
        cartoon.Complete += () => completed++;
        cartoon.Show();
        await Wait.NextFrame(Game.Running);
        cartoon.OnSkipClicked();
        Assert.That((completed, cartoon.IsShowing, string.Join(' ', _heard)), Is.EqualTo((1, false, "end")));
    });

    [TestCaseSource(nameof(Clips))]
    public void AShippedClipLastsFromEightToTwelveSeconds(string name) => Run.Play(async () =>
    {
        await Reach<MainPage>();
        var clip = Resources.Load<VideoClip>("Video/" + name)!;
        var player = new SceneObject("Screening") { Layer = LayerHelper.Interactive }.Add<VideoPlayer>();
        var isOver = false;
        player.LoopPointReached += () => isOver = true;
        player.Clip = clip;
        player.Play();
        // Playing may begin late, so time is measured from the first progress. The limits allow a
        // tenth of a second beyond 8 and 12.
        await Until(() => player.Time > 0);
        var start = Clock.Time;
        await Until(() => isOver);
        Assert.That(Clock.Time - start, Is.InRange(7.9f, 12.1f));
        player.Object.Destroy();
    });

    private static async Task Begin(EpisodeConfig story)
    {
        await Reach<MainPage>();
        StoryManager.RunStory(story, -1);
        await Until(static () => BasePage.IsOpened<EmptyPage>() && !BasePage.OpenInProgress && SkipPanel.ShowingTime > 0.3f);
    }
}
