/*
 * Plays the shop and club lessons inside the running game while something disturbs them: a
 * restart, a drag, a reward already taken or a season that ends. A test makes its lesson unlearned
 * and sets up the shop or club, then Play brings the game to the main page and Follow makes the
 * gestures the lesson asks for until a condition holds. Restart between two Play calls shows what
 * reached the save, so the order of these calls is part of each test.
 */
using Lumora.Data;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Shop;
using Lumora.Tutorials;
using static Lumora.Tutorials.TutorialId;

namespace Lumora.Tests;

/// <summary>The lessons of the shop and the Lantern Club when something is not as they expect. The scenes play the usual course.</summary>
public class ShopLessonTests : HomeTest
{
    private static bool IsBoosterTaken => ShopDataManager.GetPurchasedAmount(ShopCategoryType.Boosters, 0) > 0;
    private static bool IsFirstRewardTaken => BattlePassDataManager.IsCollected(0, isPremium: false);

    [Test]
    public void ALessonThatIsCutOffInTheShopLeavesTheBoosterThereAndComesAgain()
    {
        TrialLessons.Unlearn(ShopBoosters);
        Play(async () =>
        {
            TrialShop.Unlock();
            // Done before the lesson can begin, because a running lesson may hold saves back until
            // its end.
            TutorialDataManager.Instance.Save();
            await Reopen();
            // Stops at the mentor's open message over the shop, before the gesture that would take
            // the booster.
            await Follow(static () => BasePopup.Top is ShopPopup && BaseMessageBox.Top is MentorMessageBox { ViewState: ViewState.Opened });
            // Nothing else can be touched, and nothing leads out of the shop.
            for (var place = 0.95f; place > 0.6f; place -= 0.05f)
                await Player.Tap(new Vector2(place * Screen.Width, place * Screen.Height));
            Assert.That((BasePopup.Top is ShopPopup, IsBoosterTaken), Is.EqualTo((true, false)));
        });
        Restart();
        Play(async () =>
        {
            await Follow(static () => TutorialController.IsStepCompleted(ShopBoosters));
            Assert.That((BasePopup.Top is ShopPopup, IsBoosterTaken), Is.EqualTo((true, true)));
        });
    }

    [Test]
    public void ATourOfTheClubThatIsCutOffBeginsAnewAndPaysItsRewardOnce()
    {
        TrialLessons.Unlearn(BattlePass);
        Play(async () =>
        {
            TrialClub.Start();
            await Reopen();
            await Follow(static () => IsFirstRewardTaken);
            await Pass(1);
        });
        Restart();
        Play(async () =>
        {
            var gems = PlayerDataManager.Gems;
            // The reward was collected before the restart, yet the lesson had not ended, so the
            // collection must not have been saved. Otherwise the tour would find nothing to take.
            Assert.That(IsFirstRewardTaken, Is.False);
            await Follow(static () => TutorialController.IsStepCompleted(BattlePass));
            Assert.That((IsFirstRewardTaken, PlayerDataManager.Gems - gems), Is.EqualTo((true, 2)));
        });
        Restart();
        Play(static () =>
        {
            // After another restart the balance is 2 in all, the same 2 that the finished tour
            // added. The tour that was cut off has left no gems behind.
            Assert.That((IsFirstRewardTaken, PlayerDataManager.Gems), Is.EqualTo((true, 2)));
            return Task.CompletedTask;
        });
    }

    [Test]
    public void ADragOnTheFirstRewardLeavesItUnderTheHand()
    {
        TrialLessons.Unlearn(BattlePass);
        Play(async () =>
        {
            TrialClub.Start();
            await Reopen();
            // Follow checks its condition before it makes a gesture, so the reward is lit here but
            // not yet collected.
            await Follow(static () => GetReward() is { } lit && TutorialHighLight.IsHighlighted(lit));
            var place = Player.PlaceOf(GetReward()!);
            // Tries both ways of moving a list, a drag of 300 and the wheel. After a second to
            // settle, the reward may be off by less than 1.
            await Player.Drag(0.3, place, place + new Vector2(0, 300));
            await Player.Scroll(place, -3);
            await Pass(1);
            Assert.That(Vector2.Distance(Player.PlaceOf(GetReward()!), place), Is.LessThan(1));
        });

        // Looks the button up anew at each call and gives null while the popup or its free slot is
        // missing, so it can be polled before the club opens.
        static SceneObject? GetReward() => (BasePopup.Top as BattlePassPopup)?.FreeRewardSlot?.CollectButton.Object;
    }

    [Test]
    public void AClubWithNothingToTakeIsShownWithoutThatStep()
    {
        TrialLessons.Unlearn(BattlePass);
        Play(async () =>
        {
            TrialClub.Start();
            TrialClub.TakeBelow(1);
            await Reopen();
            // Reaching this condition is the whole check: a tour that waited for a reward would
            // run into the time limit of Play.
            await Follow(static () => TutorialController.IsStepCompleted(BattlePass));
        });
    }

    [TestCase("OpenPopupStep", false, TestName = "The season ends behind the invitation")]
    [TestCase("CollectRewardStep", false, TestName = "The season ends while Zudo explains the club")]
    [TestCase("CollectRewardStep", true, TestName = "The season ends while the reward is lit")]
    public void WithTheSeasonTheTourEnds(string step, bool hasHand)
    {
        TrialLessons.Unlearn(BattlePass);
        Play(async () =>
        {
            TrialClub.Start();
            await Reopen();
            // The step is matched by its class name, so renaming the class means changing the test
            // cases. For OpenPopupStep the name is enough and hasHand is ignored. For
            // CollectRewardStep the mentor must have spoken, and the hand tells the explanation
            // from the lit reward.
            await Follow(() => TutorialController.CurrentRunner?.Queue.Current?.GetType().Name == step
                && (step == "OpenPopupStep" || (BaseMessageBox.Top is MentorMessageBox { ViewState: ViewState.Opened } && Scene.FindAll<TutorialHandView>().Any() == hasHand)));
            TrialClub.End();
            // The game loses and regains focus after the season has ended. Two seconds later the
            // lesson, its message box and its mask must all be gone.
            Player.SetFocus(false);
            Player.SetFocus(true);
            await Pass(2);
            Assert.That((TutorialController.IsRunning, BaseMessageBox.Top, Scene.FindAll<TutorialMaskPlane>().Any()), Is.EqualTo((false, (BaseMessageBox?)null, false)));
            await FollowAndClose();
            // Getting to the board shows that the broken-off tour has left nothing that blocks
            // touches.
            await GoToBoard();
        });
    }

    [Test]
    public void PointsFromAnOlderVersionSpeakForTheTour()
    {
        TrialLessons.Unlearn(BattlePass);
        // The progress exists before the game starts, so the lesson must count as learned by the
        // time the main page is reached.
        BattlePassDataManager.AdjustProgress(30);
        Play(static () =>
        {
            Assert.That(TutorialController.IsStepCompleted(BattlePass));
            return Task.CompletedTask;
        });
    }

    private void Play(Func<Task> atHome) => Run.Play(async () =>
    {
        await Reach<MainPage>();
        await atHome();
    }, limit: 600);

    /// <summary>
    /// Has no time limit of its own and relies on the one in Play. Gestures are made only while the
    /// tutorial camera is on, and one that is not available yet is looked for again after 0.2
    /// seconds.
    /// </summary>
    private async Task Follow(Func<bool> until)
    {
        while (!until())
        {
            if (TutorialHighLight.IsTutorialCameraEnabled && TrialLessons.FindGesture(Player) is { } gesture)
                await gesture();
            await Pass(0.2);
        }
    }

    /// <summary>Follows all lessons and closes all views, until nothing more comes.</summary>
    private async Task FollowAndClose()
    {
        // Counts calm rounds of at least a second. After something was closed, quiet goes back to
        // 0 and the loop raises it to 1, so two more calm rounds end the method.
        for (var quiet = 0; quiet < 3; quiet++)
        {
            await Pass(1);
            if (TutorialController.IsRunning)
                await Follow(static () => !TutorialController.IsRunning);
            if (BasePopup.IsStackEmpty && BaseMessageBox.Top == null)
                continue;
            quiet = 0;
            BaseMessageBox.CloseLast();
            BasePopup.CloseLast();
        }
    }
}
