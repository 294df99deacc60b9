/*
 * Checks the daily challenge from the counting of tasks to the payout and the change of day.
 * Progress comes from real merges, orders and spending, or from direct calls to CompleteTask.
 * Begin must run before CurrentChallenge is read, and Launch repeats it after a restart that also
 * moves the clock. Tests about time set the clock just before the moment they care about and then
 * let a few seconds pass.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Meta;
using static Lumora.Meta.ChallengeTasksManager;
using static Lumora.Meta.DailyChallengeDataManager;

namespace Lumora.Tests;

public class DailyChallengeTests : BoardTest
{
    /// <summary>
    /// Gives the live tasks of the current challenge, so a test that writes an Amount changes the
    /// goal being played for. It needs Begin first, since CurrentChallenge may be null until then.
    /// </summary>
    private static IDictionary<string, ChallengeTask> Goals => CurrentChallenge!.Tasks;

    [Test]
    public void MergesOrdersAndGemsCountAndEachTaskAndTheWholeAreAnnouncedOnce()
    {
        // The goals are lowered right after this to one merge, one order and five gems, so that a
        // few moves reach them.
        Begin();
        (Goals[MergeItems].Amount, Goals[CompleteTasks].Amount, Goals[SpendGems].Amount) = (1, 1, 5);
        List<string> heard = [];
        TaskCollected += heard.Add;
        ChallengeCollected += () => heard.Add("all");
        PlayerDataManager.Receive(50, Currency.Gems, GamePlacement.MissionsToDoPopup, CurrencyBarUpdateType.None);
        var order = TrialOrders.Add("c2", TrialOrders.Pays(3, Currency.Stars));
        Open("c1 c1 c1 c1");

        Drag((0, 0), (1, 0));
        // A second merge beyond the goal of 1 must neither raise the count nor be announced again.
        Drag((2, 0), (3, 0));
        Play(() => Player.Collect(order));
        Pass(2);
        // Spent stars do not count towards gems, and the unknown id after them is ignored, so only
        // the 3 gems show up.
        Spend(1, Currency.Stars);
        Spend(3, Currency.Gems);
        CompleteTask("Popup/DailyChallenge/Juggle");
        Assert.That((GetTaskCompletedAmount(SpendGems), IsCollected), Is.EqualTo((3, false)));
        // Stores 3 as the amount last seen. It stays 3 through the restart although the count
        // itself goes on to 5.
        OnTaskCompletedAmountSeen(SpendGems);
        // 3 + 30 passes the goal, and the count stops at 5. The extra gem after it changes
        // nothing.
        Spend(30, Currency.Gems);
        Spend(1, Currency.Gems);

        Assert.That(heard, Is.EqualTo([MergeItems, CompleteTasks, SpendGems, "all"]));
        Assert.That(Reported.Count(static report => report.Contains("daily_challenge_complete")), Is.EqualTo(3));
        Launch(TimeSpan.FromMinutes(5));
        Assert.That((GetTaskCompletedAmount(MergeItems), GetTaskCompletedAmount(SpendGems), GetLastSeenTaskCompletedAmount(SpendGems), IsCollected), Is.EqualTo((1, 5, 3, true)));
    }

    [Test]
    public void AGoalBelowTheCountIsNeverReachedAndNoTasksAreNeverComplete()
    {
        Begin();
        CompleteTask(MergeItems, 5);
        Goals.Remove(CompleteTasks);
        Goals.Remove(SpendGems);
        // The count is already 5 when the goal drops to 3. The next 5 make 10, neither capped nor
        // collected, because the goal is no longer crossed from below.
        Goals[MergeItems].Amount = 3;
        CompleteTask(MergeItems, 5);
        Assert.That((GetTaskCompletedAmount(MergeItems), IsCollected), Is.EqualTo((10, false)));
        // With no tasks, the condition that all are done would hold trivially; the challenge must
        // still not count as collected.
        Goals.Clear();
        CompleteTask(MergeItems);
        Assert.That(IsCollected, Is.False);
    }

    [Test]
    public void AFullRewardLeftLyingIsPaidBeforeTheNextChallenge([Values] bool wasTaken, [Values] bool whileRunning)
    {
        // Puts the clock two seconds before tomorrow's start time. The difference is taken in
        // local time and added to UTC, so it holds in any zone with a steady offset.
        Clock.SetUtcNow(Clock.UtcNow + (Clock.Now.Date.AddDays(1) + DailyChallengesConfig.StartTimeOfDay - Clock.Now) - TimeSpan.FromSeconds(2));
        Begin();
        // The reward is kept now because CurrentChallenge may be a different one after the change.
        var (reward, changes) = (CurrentChallenge!.Reward.CurrencyReward, 0);
        ResetTimerElapsed += () => changes++;
        foreach (var id in Goals.Keys)
            CompleteTask(id, 1000);
        if (wasTaken)
            CollectChallengeReward();

        if (whileRunning)
            Pass(3);
        else
            Launch(TimeSpan.FromDays(3));
        // CollectChallengeReward only marks the reward as taken and adds no currency, hence 0. A
        // reward left lying is paid in full by the change itself.
        Assert.That(PlayerDataManager.GetQuantity(reward.Type), Is.EqualTo(wasTaken ? 0 : reward.Amount));
        Assert.That((IsCollected, IsRewardCollected, GetTaskCompletedAmount(MergeItems), changes), Is.EqualTo((false, false, 0, whileRunning ? 1 : 0)));
    }

    [Test]
    public void AfterADateAheadItCountsDownToTheNextOneAllTheSame()
    {
        Begin();
        Launch(TimeSpan.FromDays(2));
        CompleteTask(MergeItems);
        // Goes back to the first date with progress from two days ahead. The loop then sees that 1
        // on day 0, a fresh 0 on day 1, the merge of day 1 still there on day 2, which was played
        // before, and a fresh 0 on day 3.
        Launch(TimeSpan.FromDays(-2));
        List<int> counts = [];
        for (var day = 0; day < 4; day++)
        {
            counts.Add(GetTaskCompletedAmount(MergeItems));
            var changes = 0;
            ResetTimerElapsed += () => changes++;
            Pass(3);
            // A timer that had already run out would fire within the three seconds just passed.
            Assert.That((changes, NextRewardTimer!.TimeLeft > TimeSpan.FromHours(1)), Is.EqualTo((0, true)), $"{day}");
            CompleteTask(MergeItems);
            Launch(TimeSpan.FromDays(1));
        }
        Assert.That(counts, Is.EqualTo([1, 0, 1, 0]), "the day that the player has had does not come again");
    }

    /// <summary>
    /// The last number is the end in minutes after today's midnight. The clock stands at noon, so
    /// 23:59 leaves 719 minutes. A start at noon has just passed and next comes at minute 2160, and
    /// unreadable text gives midnight, 1440.
    /// </summary>
    [TestCase("23:59", Room.Kitchen, Room.Kitchen, 23 * 60 + 59, TestName = "BeforeTheDaysChangeItFollowsTheRoom")]
    [TestCase("23:59", Room.Placeholder, Room.Hall, 23 * 60 + 59, TestName = "ARoomWithoutAChallengeHasTheFirst")]
    [TestCase("2020-05-05 12:00", Room.Kitchen, Room.LivingRoom, 36 * 60, TestName = "FromTheChangeOnTheRoomIsFixed")]
    [TestCase("teatime", Room.Kitchen, Room.LivingRoom, 24 * 60, TestName = "AnUnreadableTimeIsMidnight")]
    public void BegunAtNoonInTheLivingRoom(string startTime, Room movesTo, Room challenge, int endsAtMinute)
    {
        Clock.SetUtcNow(Clock.UtcNow + (Clock.Now.Date.AddHours(12) - Clock.Now));
        DailyChallengesConfig.Instance.FromJson($$"""{ "_startTime": "{{startTime}}" }""");
        HouseDataManager.SetCurrentRoom(Room.LivingRoom);
        Begin();
        // The room changes after the challenge has begun, which shows whether the challenge
        // follows the room or stays with the living room.
        HouseDataManager.SetCurrentRoom(movesTo);
        Assert.That(CurrentChallenge, Is.SameAs(DailyChallengesConfig.Challenges[challenge]));
        Assert.That(NextRewardTimer!.TimeLeft.TotalMinutes, Is.EqualTo(endsAtMinute - 12 * 60).Within(0.01));
    }

    [Test]
    public void EveryRoomHasThreeTasksWhoseRewardsCanBeShown() => Play(static async () =>
    {
        foreach (var challenge in RoomConfigs.Configs.Keys.Select(static room => DailyChallengesConfig.Challenges[room]))
        {
            Assert.That(challenge.Tasks.Keys, Is.EquivalentTo([MergeItems, CompleteTasks, SpendGems]));
            foreach (var reward in challenge.Tasks.Values.Select(static task => task.Reward).Append(challenge.Reward))
            {
                Assert.That(await reward.LoadIcon(isTask: reward != challenge.Reward), Is.Not.Null);
                Assert.That(reward.GetAmountText(), Does.Match(@"^[+x]\d+$"));
            }
        }
        // With both flags set the token wins, and its amount is written with an x.
        Assert.That(new ChallengeReward { IsToken = true, IsCurrency = true, TokenReward = new() { Type = TokenType.Pie, Amount = 12 } }.GetAmountText(), Is.EqualTo("x12"));
    });

    private static void Spend(int amount, Currency currency) => PlayerDataManager.Spend(amount, currency, GamePlacement.MissionsToDoPopup, CurrencyBarUpdateType.None);

    /// <summary>
    /// The trigger must be in the config and the manager initialised before the feature is
    /// unlocked.
    /// </summary>
    private static void Begin()
    {
        FeaturesUnlockConfig.Instance.FromJson("""{ "_triggersData": { "_dictionary": [["Daily Tasks", {}]] } }""");
        DailyChallengeDataManager.Init();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.DailyTasks);
    }

    /// <summary>
    /// A negative span starts the game again with the clock set back.
    /// </summary>
    private void Launch(TimeSpan away)
    {
        Restart(away);
        Begin();
    }
}
