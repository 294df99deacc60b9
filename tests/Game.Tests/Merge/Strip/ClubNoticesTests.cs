/*
 * Follows quest progress from the board to the notices that announce it. SetUp replaces the pass
 * configuration, Begin opens the board and starts the season, and then Spend and merges on the
 * board move the two counters. The tests read the notices by their text and count the ones in the
 * scene, to show that they take turns, go with their page and leave the progress untouched.
 */
using Lumora.Data;
using Lumora.Meta;
using static Lumora.Scenes.TrialFeatures;

namespace Lumora.Tests;

/// <summary>Tests of the club's notices, with two daily quests: nine gems to spend and three merges to make.</summary>
public sealed class ClubNoticesTests : StripTest
{
    private static IEnumerable<BattlePassMergeNotifier> Notices => Scene.FindAll<BattlePassMergeNotifier>();

    /// <summary>
    /// With the grind list empty and two daily blocks for two quests, nothing else can raise a
    /// notice.
    /// </summary>
    [SetUp]
    public void SetQuests() => BattlePassConfig.Instance.FromJson("""
        { "_premiumTasksEnabled": false, "_tasks": { "GrindTasks": [], "DailyTasks": { "_taskType": "Daily", "_duration": 1440, "_blockCount": 2, "_tasks": [
            { "Id": "Gems", "TicketType": "SpendGems", "Milestones": [{ "Condition": 9, "Reward": 25 }] },
            { "Id": "Merges", "TicketType": "Merge", "Milestones": [{ "Condition": 3, "Reward": 25 }] }] } } }
        """);

    [Test]
    public void TheyComeOneAfterTheOtherAndShowHowThingsStandByThen() => Run.Play(async () =>
    {
        await Begin("c1 c1 c1 c1");
        // Two payments, 1 and 3, are told by one notice as 4/9. The merges made meanwhile wait for
        // their turn and then appear together as 2/3.
        Spend(1);
        Spend(3);
        await Player.DragCell((0, 0), (1, 0));
        await Player.See("4/9");
        await Player.DragCell((2, 0), (3, 0));
        Assert.That(Notices.Count(), Is.EqualTo(1));
        Spend(2);
        await Player.See("6/9");
        await Player.See("2/3");
        Assert.That(Notices.Count(), Is.EqualTo(1));
        await Rest(4);
        Assert.That(Notices, Is.Empty);
    });

    [Test]
    public void AFinishedQuestIsTickedOffAndCollectedInTheClub() => Run.Play(async () =>
    {
        await Begin();
        // Spending 20 against a goal of nine shows 9/9, since the count shown stops at the goal.
        Spend(20);
        await Player.See("9/9");
        Assert.That(BattlePassDataManager.GetCompletedTasks(), Has.Count.EqualTo(1));
        BattlePassDataManager.OnTaskCollected(BattlePassDataManager.GetCompletedTasks()[0]);
        await Rest(1);
        await Player.See(BattlePassDataManager.Timer.TimeLeft.ToTimerText());
    });

    /// <summary>
    /// The page closes either at once or after a rest, so both a fresh notice and a waiting one are
    /// covered.
    /// </summary>
    [Test]
    public void APageThatClosesTakesItsNoticesWithIt([Values(0, 1)] double after) => Run.Play(async () =>
    {
        await Begin("c1 c1");
        Spend(1);
        await Player.DragCell((0, 0), (1, 0));
        await Rest(after);
        Reopen();
        await Rest(1);
        Assert.That(Notices, Is.Empty);
        Spend(1);
        // One gem before the reopening and one after it make two: the progress outlives the
        // notice.
        await Player.See("2/9");
    });

    // The board opens before the season begins, because the counter of merges joins the board that is there then.
    private async Task Begin(params string[] rows)
    {
        await OpenWithAll(rows);
        StartPass();
        Reopen();
        await Rest(1);
    }

    /// <summary>
    /// The gems are received first, so there is enough to spend and the balance ends where it
    /// began.
    /// </summary>
    private static void Spend(int gems)
    {
        PlayerDataManager.Receive(gems, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.None);
        PlayerDataManager.Spend(gems, Currency.Gems, GamePlacement.Setup, CurrencyBarUpdateType.None);
    }
}
