/*
 * Checks where the hint hand points when the player does nothing, and when it must stay away. Each
 * test brings the game to a popup, the dressing game or a room, rests for some seconds of game
 * time and compares the hand's PointTarget with the expected button or panel. The rests are tuned
 * to the delays of the hints, so a change of those delays can break the tests without any change
 * in the targets.
 */
using Lumora.Meta;
using Lumora.Online;
using Lumora.Scenes;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Tests;

/// <summary>The hints for an idle player in popups, mini-games and rooms.</summary>
public class ViewHintTests : RoomPageTest
{
    private static TutorialHandView? Hand => TrialHints.Hand;

    [Test]
    public void EachPopupShowsTheWayOn([Values] bool withVideos) => Run.Play(async () =>
    {
        await Reach<MainPage>();
        await Settle();
        if (withVideos)
            TrialAds.SwitchOn();
        PellkitBridge.AdsAvailable = withVideos;
        var end = await Show<StoryCompletePopup>(new StoryCompletePopup.StoryCompletePopupParams { RewardAmount = 20, RewardCurrency = Currency.Bucks });
        // With videos on offer the way on is the button that declines, without them the plain OK
        // button. The cast gives both branches a common type.
        Assert.That(Hand?.PointTarget, Is.EqualTo((withVideos ? end.GetOrNoButtons.NoButton : (BaseButton)end.ButtonOk).Transform));
        var challenge = await Show<DailyChallengePopup>();
        Assert.That(Hand?.PointTarget, Is.EqualTo(challenge.BackButton!.Transform));
        challenge.Close();
        // The hand has to go with its popup, and one second is allowed for that.
        await Rest(1);
        Assert.That(Hand, Is.Null);
    }, limit: 300);

    [Test]
    public void AnyLookWillDoAndInTheEndTheOneThatNolaWears() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        StoryManager.RunStory(TrialParty.Story, -1);
        var game = await Player.BeginDressing();
        await Rest(5.5);
        Assert.That(Hand?.PointTarget, Is.EqualTo(game.PickOutfitPanel.Transform));
        // The target is the whole panel, so the hand's X is compared with the items. Any of them
        // will do, within 0.01.
        Assert.That(game.PickOutfitPanel.Items.Select(static item => item.Transform.Position.X), Has.Some.EqualTo(Hand!.Transform.Position.X).Within(0.01));

        // A popup opens and closes before the game.
        BasePopup.Open<SettingsPopup>();
        // Longer than the 5.5 seconds that brought the hint before, so its absence is due to the
        // popup on top. After closing, the wait begins again.
        await Rest(6);
        Assert.That(Hand, Is.Null);
        BasePopup.CloseLast();
        await Rest(6.5);
        Assert.That(Hand?.PointTarget, Is.EqualTo(game.PickOutfitPanel.Transform));
        // The player picks one look twice and then another. Only when the confirm panel has
        // appeared does the hint move on to its item.
        foreach (var look in (int[])[1, 1, 0])
            await Player.PickLook(game, look);
        await Wait.Until(() => game.ConfirmOutfitPanel.IsShowed, Game.Running);
        await Rest(5.5);
        Assert.That(Hand?.PointTarget, Is.EqualTo(game.ConfirmOutfitPanel.ConfirmItem.Transform));
    }, limit: 300);

    [Test]
    public void ARoomShowsItsCheapestWorkInLessonsAlone() => Run.Play(async () =>
    {
        await OpenRoom();
        // Outside a lesson even 5 seconds bring no hand, while within one 4.5 seconds are enough
        // after the forced start.
        await Rest(5);
        Assert.That(Hand, Is.Null);
        var lesson = TrialLessons.Begin(TutorialId.Decor);
        SoftTutorialManager.ForceStartForCurrentPage();
        await Rest(4.5);
        // Only work that can be done now counts: not completed, and with what it depends on
        // completed. Prices are compared rather than tasks, because two tasks may cost the same.
        var cheapest = View.GetCurrentPack()!.Tasks.Where(static task => task is { IsCompleted: false, IsDependsTaskCompleted: true }).Min(static task => task.Data.Price.MinPrice);
        Assert.That(View.GetCurrentPack()!.Tasks.First(task => task.Pin.Transform == Hand?.PointTarget).Data.Price.MinPrice, Is.EqualTo(cheapest));
        lesson.End();
        Give(0);
        lesson = TrialLessons.Begin(TutorialId.Decor);
        SoftTutorialManager.ForceStartForCurrentPage();
        await Rest(4.5);
        // After Give(0) the same lesson must point at the home button instead of a task.
        Assert.That(Hand?.PointTarget, Is.EqualTo(Page.HomeButton.Transform));
        lesson.End();
    }, limit: 300);

    private static Task Rest(double seconds) => Wait.Seconds(seconds, Game.Running);

    /// <summary>Opens a popup, and waits until it has a hint.</summary>
    private static async Task<T> Show<T>(ViewParam? param = null) where T : BasePopup
    {
        // Closes the popup before it, so a test can show one after another. The type check in the
        // wait keeps the old popup from passing for the new one.
        BasePopup.Open<T>(param, closeLast: true);
        await Wait.Until(static () => BasePopup.Top is T { ViewState: ViewState.Opened }, Game.Running);
        await Rest(8);
        return (T)BasePopup.Top!;
    }
}
