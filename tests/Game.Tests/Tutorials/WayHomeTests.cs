/*
 * Follows the HouseMerge lesson, which sends the player home once an order for bucks is delivered,
 * through the ways a player can upset it. The tests make the lesson unlearned, rename the slot of
 * an added order to BucksOrder2, save a board with the needed item and collect the order in the
 * real game. They then leave the board, open a box or tap early, and check that no lesson, camera
 * or message box is left in the way. The last test covers saves from before the lesson.
 */
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Tests;

/// <summary>The way home after the first orders for bucks.</summary>
public class WayHomeTests : PlayedGameTest
{
    /// <summary>
    /// Looked up at each use, so it belongs to the current game container after a restart too.
    /// </summary>
    private static TaskGenerationSystemDataManager Orders => GameService.MainGameContainer.TaskGenerationSystem.DataManager;

    [Test]
    public void WhateverClosesTheBoardLeavesAMainPageThatTakesTouches([Values] bool isSpoken) => Run.Play(async () =>
    {
        TrialLessons.Unlearn(TutorialId.HouseMerge);
        var order = TrialOrders.Add("c1");
        // The added order sits in the last slot. The id has to be set before the order is
        // collected, since the lesson depends on which order was delivered.
        Orders.GetSlots()[^1].Id = "BucksOrder2";
        await Reach<MainPage>();
        TrialBoard.Save("c1");
        await GoToBoard();
        Assert.That(TutorialController.IsStepCompleted(TutorialId.HouseMerge), Is.False);
        await Player.Collect(order);
        await Wait.Until(static () => TutorialHighLight.IsTutorialCameraEnabled, Game.Running);
        // Escape closes Dera's speeches, and the home button stays lit.
        while (!isSpoken && !TutorialHighLight.IsHighlighted(BasePage.GetPage<MergePage>()!.HomeButton.Object))
        {
            Player.Press(Key.Escape);
            await Wait.Seconds(0.1, Game.Running);
        }
        TransitionManager.OpenPage<MainPage>();
        await Reach<MainPage>();
        // The page was changed by code and not by the lit button, yet the lesson must count as
        // completed and its camera must be off.
        Assert.That((TutorialHighLight.IsTutorialCameraEnabled, TutorialController.IsStepCompleted(TutorialId.HouseMerge)), Is.EqualTo((false, true)));
        await GoToBoard();
        Assert.That(BaseMessageBox.Top, Is.Null);
    }, limit: 100);

    [Test]
    public void WhoLooksAtAnOrderWhileTheLastBucksFlyHearsDeraWhenTheBoxHasGone() => Run.Play(async () =>
    {
        TrialLessons.Unlearn(TutorialId.HouseMerge);
        var next = await DeliverLastOrder();
        await Player.LookAt(next);
        // The player's own box comes first: the lesson may not light anything while it is open,
        // and the mentor speaks only after it is shut.
        Assert.That((BaseMessageBox.Top is TokenInfoMessageBox, TutorialHighLight.IsTutorialCameraEnabled), Is.EqualTo((true, false)));
        await Player.Tap("Shut");
        await Wait.Until(static () => BaseMessageBox.Top is MentorMessageBox, Game.Running);
    }, limit: 100);

    [Test]
    public void WhoGoesHomeWhileTheBucksFlyTakesNoBoxAlongIntoTheNextLesson() => Run.Play(async () =>
    {
        TrialLessons.Unlearn(TutorialId.HouseMerge, TutorialId.Navigation, TutorialId.Decor);
        var next = await DeliverLastOrder();
        // The tap has to fall while the bucks still fly, but not while a blocker would swallow it.
        await Wait.Until(static () => MainTopBar.BucksBar.IsAnimationPlaying && !Blocker.IsAnyShown, Game.Running);
        // The place is noted while the card is still on the board, because the tap on it comes 0.1
        // seconds after the tap on the home button.
        var picture = Player.PlaceOf(GameService.MainGameContainer.GameController!.Orders.TaskList.TaskListElements.Find(card => card.Data == next)!.Cells[0].Object);
        await Player.Tap("HomeButton");
        await Wait.Seconds(0.1, Game.Running);
        await Player.Tap(picture);
        await Wait.Until(static () => TutorialController.CurrentTutorialId == TutorialId.Decor, Game.Running);
        await Wait.Seconds(1, Game.Running);
        // No box or the mentor's own are both fine a second into the Decor lesson. A token box
        // opened by the late tap is not.
        Assert.That(BaseMessageBox.Top, Is.Null.Or.InstanceOf<MentorMessageBox>());
    }, limit: 100);

    [Test]
    public void AnOlderSaveKeepsTheOrdersBehindALessonThatItNeverHad()
    {
        Run.Play(async () =>
        {
            await Reach<MainPage>();
            // Makes a save in which the orders are done but the lesson is missing, and has the
            // migration run again. After the restart the lesson must be recorded and PieOrder must
            // have its task.
            foreach (var slot in new[] { "FirstOrder", "SecondOrder", "BucksOrder1", "BucksOrder2", "BucksOrder3" })
                Orders.CompleteTask(Orders.GetSlot(slot)!.TaskData!);
            TutorialDataManager.RemoveTutorialStep(TutorialId.HouseMerge);
            Version.ResetMigration();
        });
        Restart();
        Run.Play(Reach<MainPage>);
        Assert.That((TutorialController.IsStepCompleted(TutorialId.HouseMerge), Orders.GetSlot("PieOrder")?.HasTask), Is.EqualTo((true, true)));
    }

    /// <summary>Delivers the last order for bucks, which are still flying at the end, and returns the next order.</summary>
    private async Task<TaskGenerationSystemDataManager.TaskData> DeliverLastOrder()
    {
        var (last, next) = (TrialOrders.Add("c1"), TrialOrders.Add("p4"));
        // Two orders were added, so the one to deliver is in the last slot but one.
        Orders.GetSlots()[^2].Id = "BucksOrder2";
        await Reach<MainPage>();
        TrialBoard.Save("c1");
        await GoToBoard();
        await Player.Collect(last);
        return next;
    }
}
