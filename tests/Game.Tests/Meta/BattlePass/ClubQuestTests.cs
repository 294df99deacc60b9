/*
 * Checks how the club's quests are dealt out, counted and collected. A test writes its quest
 * blocks as JSON into Settings through Blocks, Hourly and Quest, and Begin reads them, so a change
 * to Settings takes effect only with the next Begin or Relaunch. Progress is then made by spending
 * gems or playing on the board, and read back from Club.TasksData under ids such as A/0. The
 * endless GrindBlock quest comes from the base class and is there beside the blocks that a test
 * adds.
 */
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Tutorials;
using Club = Lumora.Meta.BattlePassDataManager;

namespace Lumora.Tests;

public class ClubQuestTests : ClubTest
{
    /// <summary>
    /// Each milestone becomes a quest of its own, saved under the Id and the milestone's index.
    /// Steps therefore gives A/0 and A/1, and Step gives only A/0.
    /// </summary>
    private const string Steps = """[{ "Condition": 5, "Reward": 20 }, { "Condition": 9, "Reward": 30 }]""", Step = """[{ "Condition": 5, "Reward": 20 }]""";

    private static BattlePassTasksBlockData Daily => Club.TasksData!.Blocks.Single(static block => block.TaskType == BattlePassTaskType.Daily);
    private static IEnumerable<string> Dailies => Daily.Tasks.Select(static quest => quest.SaveId);

    [Test]
    public void EachBlockGoesOnWhereTheLastOneEnded()
    {
        // B is out of rotation, so the cycle is A/0, A/1, C/0. Taken two at a time it deals A/0
        // A/1, then C/0 A/0, then A/1 C/0.
        Settings = Blocks(Hourly(2, Quest("A", Steps), Quest("B", Step, isInRotation: false), Quest("C", Step)));
        Begin();
        Assert.That((string.Join(' ', Dailies), Daily.EndTime), Is.EqualTo(("A/0 A/1", Noon.AddHours(1))));
        // At 14:30 two hourly blocks have run out, yet the cycle moves on by one block only. The
        // end time still keeps to the hours counted from noon, which gives 15:00.
        Relaunch(TimeSpan.FromMinutes(150));
        Assert.That((string.Join(' ', Dailies), Daily.EndTime), Is.EqualTo(("C/0 A/0", Noon.AddHours(3))), "however long the player was away");
        Pass(1);
        SetNow(Noon.AddHours(3));
        Pass(2);
        Assert.That((string.Join(' ', Dailies), Club.GetTimer(BattlePassTaskType.Daily)!.TimeLeft.TotalMinutes), Is.EqualTo(("A/1 C/0", 60)).Within(1));

        // None of the earlier ids exist any more, so the cycle has no place to go on from and
        // begins with the first new quest.
        Settings = Blocks(Hourly(1, Quest("D", Step), Quest("E", Step)));
        Relaunch(TimeSpan.FromHours(1));
        Assert.That(Dailies, Is.EqualTo(["D/0"]), "the last quest has left the settings");
        Relaunch(TimeSpan.FromHours(-8));
        Assert.That(Daily.EndTime - Clock.Now, Is.LessThanOrEqualTo(TimeSpan.FromHours(1)), "the clock was set back");
        // A block that shows no quests leaves neither a daily quest nor a timer, only the endless
        // quest of the base settings.
        Settings = Blocks(Hourly(0, Quest("D", Step)));
        Relaunch();
        Assert.That((string.Join(' ', Quests), Club.GetTimer(BattlePassTaskType.Daily)), Is.EqualTo(("GrindBlock/0", (Timer?)null)));
    }

    [Test]
    public void TheEndlessQuestIsReplacedWhenItIsCollected()
    {
        Begin();
        for (var round = 1; round < 4; round++)
        {
            SpendGems(3);
            Relaunch();
            // 3 gems from before the relaunch and 4 after it make 7, past the goal of 5. The next
            // 4 must not count, or the progress would read 11.
            SpendGems(4);
            SpendGems(4);
            var quest = Club.GetCompletedTasks().Single();
            Assert.That((quest.SaveId, Club.TasksData!.Progresses[quest.SaveId].Progress), Is.EqualTo(("GrindBlock/0", 7)));
            Club.OnTaskCollected(quest);
            // The second call must pay nothing: each round adds 10 points, and one new quest with
            // the same id is open again.
            Club.OnTaskCollected(quest);
            Assert.That((Club.CurrentProgress, Club.GetCompletedTasks().Count, Club.GetAvailableTasks().Count), Is.EqualTo((10 * round, 0, 1)));
        }
    }

    [Test]
    public void BonusQuestsOpenAfterTheDailyOnesAndGoldOnesWaitForTheTicket()
    {
        Settings = Blocks(Hourly(1, Quest("Daily", Step)), Hourly(1, Quest("Bonus", Step)), Hourly(1, Quest("Gold", Step)));
        Begin();
        Assert.That(Names(Club.GetTasks()), Is.EqualTo("Gold Daily GrindBlock Bonus"));
        Assert.That(Names(Club.GetAvailableTasks()), Is.EqualTo("Daily GrindBlock"));
        // The 5 gems finish Daily and GrindBlock and thereby open Bonus, which does not count the
        // same 5 and needs the next ones.
        SpendGems(5);
        Assert.That((Names(Club.GetAvailableTasks()), Names(Club.GetCompletedTasks()), Names(Club.GetTasks())), Is.EqualTo(("Bonus", "Daily GrindBlock", "Gold Bonus")));
        SpendGems(5);
        var count = Club.GetNotificationsCount();
        Assert.That(Names(Club.GetCompletedTasks()), Is.EqualTo("Daily GrindBlock Bonus"));
        // No gems are spent after the purchase, yet Gold is complete at once: its progress was
        // counted while it was still locked.
        Club.OnTicketPurchased(isCool: false);
        Assert.That((Names(Club.GetCompletedTasks()), Club.GetProgressDataNotificationCount()), Is.EqualTo(("Gold Daily GrindBlock Bonus", 4)));
        Assert.That(Club.GetNotificationsCount(), Is.EqualTo(count + 2), "the quest, and level 0 in gold");

        Club.GetCompletedTasks().ForEach(Club.OnTaskCollected);
        // Three quests at 20 points and the endless one at 10 make 70.
        Assert.That(Club.CurrentProgress, Is.EqualTo(70));
        SetNow(Clock.Now.AddHours(1));
        Pass(2);
        // Bonus is missing from the result because these gems only finish the daily quest that
        // opens it.
        SpendGems(5);
        Assert.That(Names(Club.GetCompletedTasks()), Is.EqualTo("Gold Daily GrindBlock"), "the same quests count anew");
    }

    [Test]
    public void AQuestThatNothingCountsIsPassedOver()
    {
        // The first quest has a kind without a counter. It is reported as one error and gives up
        // its place, so the block of two is filled by A and B.
        Settings = Blocks(Hourly(2, Quest("Odd", Step, "DailySpawnToken"), Quest("A", Step), Quest("B", Step)));
        Begin();
        Assert.That((string.Join(' ', Dailies), Run.Errors.Count()), Is.EqualTo(("A/0 B/0", 1)));
    }

    [Test]
    public void NothingIsCountedBeforeThePlayerHasHeardOfTheClub()
    {
        TutorialDataManager.RemoveTutorialStep(TutorialId.BattlePass);
        Begin();
        SpendGems(2);
        // Counting starts with this call, and the repeat must not start it twice. The result 3
        // rules out 5, with the earlier gems included, and 6, with each gem counted double.
        Club.OnStartPopupShown();
        Club.OnStartPopupShown();
        SpendGems(3);
        Assert.That(Club.TasksData!.Progresses["GrindBlock/0"].Progress, Is.EqualTo(3));
    }

    [Test]
    public void EverythingIsCountedWhereItHappens()
    {
        // Takes only the kinds that have a counter and gives each a quest in one block. The goal
        // of 99 is out of reach here, so no quest completes and stops counting.
        BattlePassTaskTicketType[] kinds = [.. Enum.GetValues<BattlePassTaskTicketType>().Where(BaseBattlePassTask.HasKind)];
        Settings = Blocks(Hourly(kinds.Length, [.. kinds.Select(static kind => Quest($"{kind}", """[{ "Condition": 99 }]""", $"{kind}"))]));
        Open("M4 c1 c1 b1 {c2}");
        Begin();
        Club.OnStartPopupShown();
        Drag((1, 0), (2, 0));
        Tap(0, 0);
        Tap(0, 0);
        Tap(3, 0);
        Tap(3, 0);
        SpendGems(4);
        Pass(1);
        // The zeros matter too: those kinds must not react to actions meant for others. The order
        // is that of Enum.GetValues, by the enum's numeric value.
        Assert.That(string.Join(' ', kinds.Select(static kind => $"{kind}:{Club.TasksData!.Progresses[$"{kind}/0"].Progress}")), Is.EqualTo(
            "SpawnAny:1 SpawnToken:1 Merge:1 CompleteTasks:0 SpendCharges:1 SpendEnergy:1 RechargeParent:0 BurstBubble:0 SpendGems:4 EarnMoney:3"));

        SetNow(new(2026, 4, 1));
        Pass(2);
        Assert.That(Club.Tasks, Is.Empty);
    }

    [Test]
    public void WhatBeginsAtThePicnicCountsAtHome()
    {
        Settings = Blocks(Hourly(2, Quest("Energy", Step, "SpendEnergy"), Quest("Merge", Step, "Merge")));
        Open("c1 c1 c1 c1");
        BoardDataTest.EventBoard();
        GameService.TryCreateAndBindContainer(Board, "Picnic");
        GameService.SetCurrentGameContainer("Picnic");
        // The quests are set up while the picnic is the current container, but merges and energy
        // on the main board must still reach them.
        Begin();
        Club.OnStartPopupShown();
        GameService.SetCurrentGameContainer(GameService.MainContainerId);
        Drag((0, 0), (1, 0));
        Saved.EnergyController.SpendEnergy();
        Assert.That((Progress("Energy"), Progress("Merge")), Is.EqualTo((1, 1)));
        // The quests of the last hour must have left the board. Otherwise the new ones with the same ids would be counted twice.
        SetNow(Noon.AddHours(1));
        Pass(2);
        Drag((2, 0), (3, 0));
        Saved.EnergyController.SpendEnergy();
        Assert.That((Progress("Energy"), Progress("Merge")), Is.EqualTo((1, 1)));

        static int Progress(string quest) => Club.TasksData!.Progresses[$"{quest}/0"].Progress;
    }

    private static string Names(IEnumerable<BattlePassTaskSaveData> quests) => string.Join(' ', quests.Select(static quest => quest.Id));

    /// <summary>
    /// In a raw string with two dollar signs only doubled braces are filled in, so single ones stay
    /// JSON. The flag is written out by hand because a C# bool prints as True, which JSON does not
    /// accept.
    /// </summary>
    private static string Quest(string id, string steps, string kind = "SpendGems", bool isInRotation = true) =>
        $$"""{ "Id": "{{id}}", "TicketType": "{{kind}}", "TokenCondition": ["CoffeeToGo", 2], "Milestones": {{steps}}, "InRotation": {{(isInRotation ? "true" : "false")}} }""";

    private static string Hourly(int onShow, params string[] quests) => $$"""{ "_duration": 60, "_blockCount": {{onShow}}, "_tasks": [{{string.Join(", ", quests)}}] }""";

    /// <summary>
    /// A kind of block left at null is switched off. GrindTasks is not mentioned, so the endless
    /// quest of the base settings remains.
    /// </summary>
    private static string Blocks(string daily, string bonus = "null", string premium = "null") =>
        $$"""{ "_tasks": { "DailyTasks": {{daily}}, "BonusTasks": {{bonus}}, "PremiumTasks": {{premium}} } }""";
}
