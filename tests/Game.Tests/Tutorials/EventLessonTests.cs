/*
 * Plays the lessons of the bake-off and the picnic while the event ends, the game restarts or
 * another popup comes between. BeginBakeOff sets up the bake-off with chosen lessons untaught,
 * Begun waits for a lesson to start, and Do makes its gestures until a condition holds.
 * AssertIsOver closes most tests: the lesson must be completed and must have left no mask, hand,
 * message or highlight behind.
 */
using Lumora.Events;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Tutorials;
using static Lumora.Tutorials.TutorialId;

namespace Lumora.Tests;

/// <summary>The lessons of the first bake-off and the first picnic when something goes differently. The scenes play the usual course.</summary>
public class EventLessonTests : PlayedGameTest
{
    private static TaskList Strip => GameService.MainGameContainer.GameController!.Orders.TaskList;
    private static bool IsRead => BaseMessageBox.Top is MentorMessageBox { ViewState: ViewState.Opened };

    [Test]
    public void WhoClosesTheGameInTheMiddleIsInvitedAgainAndThenSeesTheCard()
    {
        Run.Play(async () =>
        {
            // Both lessons are untaught, the invitation and the one about the card. The sessions
            // stop at the invitation, then at the first words about the card, and the last one
            // goes to the end.
            await BeginBakeOff(MergeChallengeStart, MergeChallenge);
            await GoToBoard();
            await GoHome();
            await Begun(MergeChallengeStart);
        }, limit: 300);
        Restart();
        Run.Play(async () =>
        {
            await Begun(MergeChallengeStart);
            await Do(static () => TutorialController.CurrentTutorialId == MergeChallenge && IsRead);
        }, limit: 300);
        Restart();
        Run.Play(async () =>
        {
            // The invitation was completed in the second session, so the third goes straight to
            // the board and finds the lesson about the card there.
            await GoToBoard();
            await Begun(MergeChallenge);
            await Wait.Until(static () => IsRead, Game.Running);
            var (card, hole) = (TrialBakeOff.Card!.Transform, Scene.FindAll<TutorialMaskPlane>().Single().Transform);
            // The card's place and its distance to the light are noted before the strip moves, as
            // both are compared afterwards.
            var (place, distance) = (card.Position.X, hole.Position.X - card.Position.X);
            Strip.ShiftTo(Strip.RestingX + 1.5f);
            await Wait.Seconds(0.5, Game.Running);
            // If the card moves from 2 to 3.5, a light that stood at 2.1 must now be at 3.6: the
            // card has moved by 1.5 and the distance is still 0.1.
            Assert.That((card.Position.X - place, hole.Position.X - card.Position.X), Is.EqualTo((1.5f, distance)).Within(0.001f), "the light stays on the card");
            await Do(static () => BasePopup.Top is MergeChallengeProgressPopup { ViewState: ViewState.Opened });
            AssertIsOver(MergeChallenge);
        }, limit: 300);
    }

    /// <summary>
    /// The number picks a stage and isn't a count of taps made: 0 stays away from the board, 1
    /// stops at the first message, and 2 goes on until the hand is shown.
    /// </summary>
    [TestCase(0, TestName = "The bake-off ends before its lesson has begun")]
    [TestCase(1, TestName = "The bake-off ends while Zudo speaks")]
    [TestCase(2, TestName = "The bake-off ends while its card is lit")]
    public void TheEndOfTheBakeOffEndsItsLesson(int taps) => Run.Play(async () =>
    {
        await BeginBakeOff(MergeChallenge);
        if (taps > 0)
        {
            // The invitation's lesson isn't part of this test, so the popup is simply reported as
            // shown.
            MergeChallengeDataManager.OnStartPopupShown();
            await GoToBoard();
            await Begun(MergeChallenge);
            await Do(taps == 1 ? static () => IsRead : static () => Scene.FindAll<TutorialHandView>().Any());
        }
        TrialBakeOff.SkipToTheEnd();
        await Wait.Until(static () => !MergeChallengeDataManager.IsEventRunning, Game.Running);
        // The end of the event and the clearing away of the lesson needn't fall together, so there
        // is a second between them before the check.
        await Wait.Seconds(1, Game.Running);
        AssertIsOver(MergeChallenge);
    }, limit: 300);

    [Test]
    public void WithAPrizeReadyTheLessonHasItTaken() => Run.Play(async () =>
    {
        await BeginBakeOff(MergeChallenge);
        MergeChallengeDataManager.OnStartPopupShown();
        // The first prize is reached before the board opens, so the lesson meets a card that is
        // ready to give it.
        TrialBakeOff.Reach();
        await GoToBoard();
        await Do(static () => BasePopup.Top is MergeChallengeProgressPopup { ViewState: ViewState.Opened });
        AssertIsOver(MergeChallenge);
        // The index has moved from the first checkpoint to the next, so the gestures of the lesson
        // have really taken the prize.
        Assert.That(MergeChallengeDataManager.CurrentCheckPointIndex, Is.EqualTo(1));
    }, limit: 300);

    [Test]
    public void ACardThatHasGoneIsNotExplained() => Run.Play(async () =>
    {
        await BeginBakeOff(MergeChallenge);
        MergeChallengeDataManager.OnStartPopupShown();
        // With all checkpoints taken there is no card left to explain. The test makes no gestures
        // after this, and the lesson has to complete itself.
        TrialBakeOff.Take(MergeChallengeDataManager.CheckPoints.Count);
        await GoToBoard();
        await Wait.Until(static () => TutorialController.IsStepCompleted(MergeChallenge), Game.Running);
        AssertIsOver(MergeChallenge);
    }, limit: 300);

    [Test]
    public void APicnicThatEndsBehindItsInvitationLeavesNothingLit() => Run.Play(async () =>
    {
        TrialLessons.Unlearn(AdditionalGrid);
        await Reach<MainPage>();
        await GoToBoard();
        TrialPicnic.Start(takesAll: false);
        await GoHome();
        await Begun(AdditionalGrid);
        // The picnic ends while its invitation is being explained, and the lesson must close
        // without any help from the player.
        AdditionalGridEventDataManager.End();
        await Wait.Until(static () => !TutorialController.IsRunning, Game.Running);
        await Wait.Seconds(1, Game.Running);
        AssertIsOver(AdditionalGrid);
    }, limit: 300);

    [Test]
    public void BehindAQuestionOfTheGameTheInvitationComesBack() => Run.Play(async () =>
    {
        TrialLessons.Unlearn(AdditionalGrid);
        await GoToBoard();
        TrialPicnic.Start(takesAll: false);
        await GoHome();
        await Begun(AdditionalGrid);
        // This popup comes over the invitation in the middle of the lesson. Closing it must bring
        // the invitation back with the lesson still running, so that it can be followed to the
        // picnic's board.
        BasePopup.Open<MoreEnergyPopup>();
        await Wait.Until(static () => BasePopup.Top is MoreEnergyPopup { ViewState: ViewState.Opened }, Game.Running);
        await Player.Tap(Player.PlaceOf(((MoreEnergyPopup)BasePopup.Top!).BackButton!.Object));
        await Wait.Until(static () => BasePopup.Top is AdditionalGridEventStartPopup { ViewState: ViewState.Opened }, Game.Running);
        Assert.That(TutorialController.IsRunning, Is.True);
        await Do(static () => BasePage.IsOpened<EventMergePage>());
        AssertIsOver(AdditionalGrid);
    }, limit: 300);

    /// <summary>
    /// Only the lessons named here are made untaught. A test that leaves out the invitation's
    /// lesson has to call OnStartPopupShown itself before it goes to the board.
    /// </summary>
    private static async Task BeginBakeOff(params TutorialId[] untaught)
    {
        foreach (var lesson in untaught)
            TutorialDataManager.RemoveTutorialStep(lesson);
        // This is what the first start of a game with these lessons does.
        LessonsBehind.Record();
        await Reach<MainPage>();
        TrialBakeOff.Start();
    }

    private static Task Begun(TutorialId lesson) => Wait.Until(() => TutorialController.CurrentTutorialId == lesson, Game.Running);

    private static void AssertIsOver(TutorialId lesson)
    {
        // Masks and hands are counted together, since neither may remain.
        var left = Scene.FindAll<TutorialMaskPlane>().Count() + Scene.FindAll<TutorialHandView>().Count();
        Assert.That((TutorialController.IsStepCompleted(lesson), TutorialController.IsRunning, BaseMessageBox.Top, left, TutorialHighLight.HighlightedObjects.Count),
            Is.EqualTo((true, false, (BaseMessageBox?)null, 0, 0)));
        // The strip belongs to the main board, so it is checked only while that page is open. It
        // must be usable again, with each of its items back on the page layer.
        if (BasePage.IsOpened<MergePage>())
            Assert.That((Strip.Enabled, Strip.Items.All(static entry => entry.Object.Layer == LayerHelper.Page)), Is.EqualTo((true, true)));
    }

    /// <summary>Does what the lesson asks for, until a condition holds.</summary>
    private async Task Do(Func<bool> until)
    {
        // The condition is checked first, so no gesture is made once it holds. The pause gives the
        // game time to react before the next gesture is looked for; the limit of the test ends a
        // wait that leads nowhere.
        while (!until())
        {
            if (TutorialHighLight.IsTutorialCameraEnabled && TrialLessons.FindGesture(Player) is { } gesture)
                await gesture();
            await Wait.Seconds(0.2, Game.Running);
        }
    }
}
