/*
 * Checks the daily challenge on the board's strip, in its popup and across changes of date. Begin
 * unlocks the feature and goes to the board; tests then complete tasks directly or by spending
 * gems. They compare the stored rewards, booked at once, with what the screen shows, which follows
 * after the animation. Progress, currencies and the clock are static, so the order of steps within
 * a test matters.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Scenes;
using static Lumora.Meta.ChallengeTasksManager;
using static Lumora.Meta.DailyChallengeDataManager;

namespace Lumora.Tests;

public sealed class DailyChallengePopupTests : PopupTest
{
    private static TasksMechanics Strip => GameService.MainGameContainer.GameController!.GetMechanics<TasksMechanics>()!;
    /// <summary>
    /// The line that shows a task's progress; null once it has left the scene, which the tests use
    /// as the sign that its animation is over.
    /// </summary>
    private static DailyChallengeTaskView? Line => Scene.FindFirst<DailyChallengeTaskView>();
    private static int Batteries => GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Count(static token => token.TokenType == TokenType.Battery);

    [Test]
    public void ALineCountsUpFromWhatWasSeenAndItsRewardIsSafeBeforeItFlies() => Run.Play(async () =>
    {
        await Begin();
        CompleteTask(CompleteTasks);
        // Opening and closing the popup marks the count of 1 as seen, so the line below starts
        // from "1/3" and runs up to "3/3".
        await Tap(Strip.DailyChallengeTaskSlot!);
        (await Facing<DailyChallengePopup>()).Close();
        await Gone();

        CompleteTask(CompleteTasks, 2);
        // The 15 bucks are already in the balance while the bar still shows 0, so leaving during
        // the flight would lose nothing.
        Assert.That((PlayerDataManager.Bucks, MainTopBar.BucksBar.Value), Is.EqualTo((15, 0)));
        Assert.That(Words(Line!), Does.Contain("1/3"));
        Assert.That(Scene.FindFirst<Blocker>(), Is.Not.Null);
        await Rest(1.5);
        Assert.That(Words(Line!), Does.Contain("3/3"));
        await Wait.Until(() => Line == null, Game.Running);
        Assert.That((PlayerDataManager.Bucks, MainTopBar.BucksBar.Value, Line), Is.EqualTo((15, 15, (DailyChallengeTaskView?)null)));

        CompleteTask(SpendGems, 2);
        // The battery is in the stored rewards before the strip has a block to show it; the block
        // appears when the line is gone.
        Assert.That((Batteries, Strip.RewardsBlock), Is.EqualTo((1, (TaskRewardsBlock?)null)));
        await Wait.Until(() => Line == null, Game.Running);
        Assert.That((Batteries, Strip.RewardsBlock != null), Is.EqualTo((1, true)));
        Assert.That(Words(Strip.DailyChallengeTaskSlot!), Does.Contain("2/3"));
    });

    [Test]
    public void GemsSpentOutOfSightOfTheStripPayAtOnce([Values] bool overTheBoard) => Run.Play(async () =>
    {
        await Begin();
        // The strip is out of sight in both cases, under a popup or on the home page. No line can
        // run there, so the battery has to be booked directly.
        await (overTheBoard ? Open<MoreEnergyPopup>() : GoHome());
        PlayerDataManager.Receive(50, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.None);
        PlayerDataManager.Spend(50, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.None);
        Assert.That((Batteries, Line), Is.EqualTo((1, (DailyChallengeTaskView?)null)));
    });

    [Test]
    public void EachGemOfALargeSpendCountsAndIsSavedOnceBeforeThePurchaseReturns() => Run.Play(async () =>
    {
        await Begin();
        CurrentChallenge!.Tasks[SpendGems].Amount = 500;
        PlayerDataManager.Receive(600, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.None);
        // The first spend stops one short of the goal of 500. The second would reach 599 but is
        // capped at 500 and brings the battery. Both must cause a single write, already on disk
        // when Spend returns.
        foreach (var (spend, count, batteries) in new[] { (499, 499, 0), (100, 500, 1) })
        {
            var writes = Files.WritesOf(DailyChallengeDataManager.Instance.RelativeFilePath);
            PlayerDataManager.Spend(spend, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.None);
            Assert.That(Files.WritesOf(DailyChallengeDataManager.Instance.RelativeFilePath) - writes, Is.EqualTo(1));
            Assert.That((GetTaskCompletedAmount(SpendGems), Batteries), Is.EqualTo((count, batteries)));
            Assert.That(Storage.LoadData<DailyChallengeData>(DailyChallengeDataManager.Instance.RelativeFilePath)!.Tasks[SpendGems].CompletedAmount, Is.EqualTo(count));
        }
    });

    [Test]
    public void ThePopupListsOpenTasksFirstAndFollowsTheRenewal() => Run.Play(async () =>
    {
        await Begin();
        CompleteTask(MergeItems, 100);
        await Settled();
        var popup = await Open<DailyChallengePopup>();
        // The 100 merges are capped at 40, and the finished task moves to the end. After the
        // renewal it is open again and returns to the top.
        Assert.That(Counts(), Is.EqualTo(["0/3", "0/2", "40/40"]));
        // Zip stops after two lines, the open ones: the first reward shows no tooltip when tapped,
        // the second is a token and does.
        foreach (var (line, isToken) in Lines().Zip([false, true]))
        {
            await Tap(line.GetBelow<Button>()!);
            await Rest(0.5);
            Assert.That(TooltipManager.IsShown, Is.EqualTo(isToken));
        }

        Player.SetDate(Clock.UtcNow.AddDays(1));
        await Rest(2);
        Assert.That(Counts(), Is.EqualTo(["0/40", "0/3", "0/2"]));

        // Sorts the lines by height, highest first, and searches the popup again at each call, so
        // it also finds lines rebuilt by the renewal.
        IEnumerable<DailyChallengeTaskView> Lines() => popup.AllBelow<DailyChallengeTaskView>().OrderByDescending(static line => line.Position.Y);
        IEnumerable<string> Counts() => Lines().SelectMany(Words).Where(static text => text.Contains('/'));
    });

    [Test]
    public void AFullRewardLeftLyingFliesAtTheRenewalAndAClockSetBackBringsNoNewDay() => Run.Play(async () =>
    {
        await Begin();
        TrialFeatures.FinishChallenge();
        await Settled();
        Player.SetDate(Clock.UtcNow.AddDays(1));
        await Wait.Until(static () => !IsCollected, Game.Running);
        // The renewal itself books the uncollected 3 gems; the counter still shows 0 because their
        // flight has just begun.
        Assert.That((PlayerDataManager.Gems, MainTopBar.GemsBar.Value), Is.EqualTo((3, 0)));
        await Rest(3);
        Assert.That(Words(Strip.DailyChallengeTaskSlot!), Does.Contain("0/3"));

        CompleteTask(MergeItems, 7);
        // After the date is set back and the data loaded anew, the 7 merges must survive; a reset
        // to 0 would mean that an earlier date counted as a new day.
        Player.SetDate(Clock.UtcNow.AddDays(-1));
        DailyChallengeDataManager.Init();
        Assert.That((GetTaskCompletedAmount(MergeItems), MainTopBar.GemsBar.Value), Is.EqualTo((7, 3)));
    });

    /// <summary>
    /// Waits until the strip accepts updates again; tests call it after completing tasks, before
    /// they open the popup or change the date.
    /// </summary>
    private static Task Settled() => Wait.Until(static () => Strip.CanBeUpdated, Game.Running);

    private async Task Begin()
    {
        await Start();
        TrialFeatures.Unlock(FeatureNames.DailyTasks);
        await GoToBoard();
        await Rest();
    }
}
