/*
 * Plays an episode of two noted stages, wins the first, loses the second and checks what the popup
 * that follows leads to: a rescue, a restart or a step back. Both stages write what is done to
 * them into one shared list, which the tests read as text. Every test begins with Lose, which
 * empties that list and creates the stages.
 */
using Lumora.Data;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

public sealed class RescueTests : PopupTest
{
    /// <summary>
    /// One prepare and one restart of stage b. A second restart would lengthen the text, so
    /// comparing with it also catches an answer that counted twice.
    /// </summary>
    private const string SameStage = "b prepare True, b restart True";

    private readonly List<string> _heard = [];
    /// <summary>
    /// Assigned when the episode in Lose builds its stages, so they are null before that.
    /// </summary>
    private NotedStage _a = null!, _b = null!;

    private string Restarts => string.Join(", ", _heard.Where(static line => line.Contains("prepare") || line.Contains("restart")));

    [Test]
    public void AFreeRescueGoesOnWhereTheStageBeganAndItsTimeRunsOutToo([Values] bool waits) => Run.Play(async () =>
    {
        await Lose(withVideos: true, freeUntil: "EpisodeStory_1_3");
        if (!waits)
        {
            var answer = (await Player.See("Free")).Get<BaseButton>()!;
            // Clicked twice in a row, yet the count checked below must be 1.
            answer.OnClick();
            answer.OnClick();
        }
        await Rest(8);
        Assert.That((_heard.Contains("b back"), StoryManager.UseSaveHerCount, BasePopup.IsStackEmpty, TrialAds.OnScreen == null), Is.EqualTo((waits, waits ? 0 : 1, true, true)));
    });

    [Test]
    public void WithoutAVideoNothingRunsOutAndTheStageBeginsAgain() => Run.Play(async () =>
    {
        await Lose(withVideos: false);
        await Rest(10);
        // Stage b has not begun again by itself after the long rest, so this popup waits for an
        // answer.
        Assert.That(Restarts, Is.Empty);
        var answer = (await Player.See("Retry")).Get<BaseButton>()!;
        answer.OnClick();
        answer.OnClick();
        await Rest(2);

        Assert.That((Restarts, StoryManager.UseSaveHerCount, BasePopup.IsStackEmpty, TrialAds.OnScreen == null), Is.EqualTo((SameStage, 1, true, true)));
    });

    [Test]
    public void TheRingStandsStillDuringAVideoAndOnlyAWholeOneRescues() => Run.Play(async () =>
    {
        await Lose(withVideos: true);
        var ring = BasePopup.Top!.GetBelow<RadialProgressBar>()!;
        await Player.Tap("Confirm");
        // The ring is read right after the video is asked for and must show the same value after
        // the rest. Once the video is left early it has to fall below that value, with nothing
        // restarted.
        var left = ring.T;
        await Rest(4);
        Assert.That(ring.T, Is.EqualTo(left));
        await TrialAds.Leave(Player);
        await Player.See(Localization.Texts.Common.VideoNotAvailable);
        await Rest();
        Assert.That((ring.T < left, Restarts), Is.EqualTo((true, "")));

        await Player.Tap("Confirm");
        await TrialAds.Watch(Player);
        await Rest(3);
        Assert.That(Restarts, Is.EqualTo(SameStage));
    });

    [TestCase(true)]
    [TestCase(false)]
    public void DecliningOrWaitingFallsBack(bool declines) => Run.Play(async () =>
    {
        await Lose(withVideos: true);
        await Rest(3.6);
        if (declines)
            await Player.Tap("No");
        // The rests add up to 4.7 here. By then a refusal has already had its effect, while plain
        // waiting has not; after 3 more both have gone back without a rescue.
        await Rest(1.1);
        Assert.That(Restarts, declines ? Is.Not.Empty : Is.Empty);
        await Rest(3);

        Assert.That(_heard, Does.Contain("b back").And.Not.Contain("b restart True"));
        Assert.That((StoryManager.UseSaveHerCount, BasePopup.IsStackEmpty, TrialAds.OnScreen == null), Is.EqualTo((0, true, true)));
    });

    [Test]
    public void RescuesAreFreeUntilTheirEpisodeIsCompleted() => Run.Play(async () =>
    {
        await Lose(withVideos: true, freeUntil: "Trial");
        await Player.Tap("Free");
        await Rest(2);
        // The rescue just used does not end the free ones. Winning stage b, the last of the
        // episode, does.
        Assert.That(SaveHerPopup.IsFreeSave, Is.True);
        _b.Win();
        Assert.That(SaveHerPopup.IsFreeSave, Is.False);
    });

    /// <summary>
    /// Leaves the game facing the popup after a lost stage b. With videos that is a SaveHerPopup,
    /// without them another one. The setting for free rescues is written before the story runs.
    /// </summary>
    private async Task Lose(bool withVideos, string freeUntil = "")
    {
        _heard.Clear();
        await Start(withVideos);
        GameConfig.GameSettings.FreeSaveHersUntilEpisode = freeUntil;
        StoryManager.RunStory(TrialStory.Of(episode => [_a = new(episode, "a", _heard), _b = new(episode, "b", _heard)]), -1);
        await Wait.Until(static () => StoryManager.IsRunning, Game.Running);
        await Fade.Hide(0);
        TrialAds.SetInterstitialsUnlocked(true);
        _a.Win();
        _b.Lose();
        await Facing<Popup>();
        Assert.That(BasePopup.Top is SaveHerPopup, Is.EqualTo(withVideos));
    }
}
