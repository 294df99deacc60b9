/*
 * Follows a club season from its start through levels, ticket and rewards to its end and the next
 * one. Time drives these tests: SetNow with Pass lets a season end while the game runs, and
 * Relaunch moves the clock between two launches. The first season runs from 2 to 30 March because
 * no calendar window covers its start, and later ones follow the windows set in ClubTest. A season
 * that left something to claim stays open for claiming until CollectEndSeasonRewards is called,
 * and only then can the next begin.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;
using Lumora.Online;
using Lumora.Shop;
using Club = Lumora.Meta.BattlePassDataManager;

namespace Lumora.Tests;

public class ClubSeasonTests : ClubTest
{
    [TestCase(0, 0, 0, 1, 0)]
    [TestCase(99, 0, 0, 1, 0)]
    [TestCase(260, 2, 2, 3, 0)]
    [TestCase(450, 3, 3, 3, 0)]
    [TestCase(700, 3, 3, 3, 2)]
    public void PointsMakeLevelsAndThenExtraRewards(int points, int level, int from, int to, int extraRewards)
    {
        // Levels cost 100, 150 and 200 points, so they are reached at 100, 250 and 450. 260 points
        // give level 2, and 700 leave 250 past the last level, which is two extra rewards at 100
        // each.
        Begin();
        PlayerDataManager.Receive(points, Currency.BPPoint, GamePlacement.Setup, CurrencyBarUpdateType.None);
        Assert.That((Club.GetReachedLevel(), BattlePassConfig.GetLevelBounds(Club.CurrentProgress), Club.GetExtraRewardsCount()), Is.EqualTo((level, (from, to), extraRewards)));
    }

    [Test]
    public void ALevelPaysEachRowOnceAndTheGoldOneWithTheTicket()
    {
        Begin();
        Club.AdjustProgress(100);
        var gems = PlayerDataManager.Gems;
        // The free reward is asked for twice and the gold one without a ticket. Only the first
        // request may pay, which gives 2 gems.
        foreach (var isPremium in (ReadOnlySpan<bool>)[false, false, true])
            Club.OnLevelRewardCollected(0, isPremium, []);
        // Level 2 needs 250 points and only 100 are there, so this must pay nothing.
        Club.OnLevelRewardCollected(2, isPremium: false, []);
        Assert.That((PlayerDataManager.Gems - gems, Club.GetNotificationsCount()), Is.EqualTo((2, 1)));
        Club.OnTicketPurchased(isCool: false);
        Assert.That(Club.GetNotificationsCount(), Is.EqualTo(3), "passed levels count too");
        Relaunch();
        Club.OnLevelRewardCollected(0, isPremium: false, []);
        Club.OnLevelRewardCollected(0, isPremium: true, []);
        // The relaunch has kept the claim of the free row, so only the gold row adds its 10 to the
        // earlier 2.
        Assert.That(PlayerDataManager.Gems - gems, Is.EqualTo(12));
    }

    [Test]
    public void WhatWasEarnedIsPaidOnceAtTheEndAndThenTheCalendarDecides([Values] bool isAway)
    {
        Begin();
        Assert.That((Club.InProgress, Club.ShowStartPopup, Club.EndTime), Is.EqualTo((true, true, new DateTime(2026, 3, 30))));
        Club.OnStartPopupShown();
        // 650 points pass level 3 by 200. That leaves five rewards: 2 and 3 gems, a battery, and
        // two loot boxes for the points beyond.
        Club.AdjustProgress(650);
        var gems = PlayerDataManager.Gems;
        // The season ends either between two launches or while the game runs, and both ways must
        // leave the same rewards.
        if (isAway)
            Relaunch(TimeSpan.FromDays(30));
        else
            SetNow(new(2026, 4, 1));
        Pass(2);
        Assert.That((Club.InProgress, Club.ShowEndPopup, Club.GetAvailableRewards().Count, Club.Tasks.Count), Is.EqualTo((false, true, 5, 0)));

        Club.CollectEndSeasonRewards(collectRewards: true);
        // The repeated call must find nothing left: 5 gems in all, with the battery and the two
        // loot boxes queued as task rewards.
        Club.CollectEndSeasonRewards(collectRewards: true);
        Assert.That((PlayerDataManager.Gems - gems, GameService.MainGameContainer.TaskRewardsDataManager.Rewards.Count), Is.EqualTo((5, 3)));
        Assert.That((Club.InProgress, Club.CurrentProgress, Club.EndTime, Club.ShowStartPopup), Is.EqualTo((true, 0, new DateTime(2026, 4, 17), true)));
        // The calendar's next window passes without the player, so it has nothing to show.
        Relaunch(TimeSpan.FromDays(17));
        // It is now 18 April, in the pause between the windows, and the timer counts down to the
        // 19th. The wide tolerance covers both runs, whose clocks stand at different hours.
        Assert.That((Club.InProgress, Club.Timer.TimeLeft.TotalDays), Is.EqualTo((false, 0.5)).Within(1.5));
        Relaunch(TimeSpan.FromDays(2));
        Assert.That((Club.InProgress, Club.EndTime), Is.EqualTo((true, new DateTime(2026, 5, 17))));
    }

    [Test]
    public void TheReportsTellOfEachSeasonItsLevelsItsTicketAndItsEnd()
    {
        Begin();
        Club.AdjustProgress(260);
        // From 260 points the purchase lifts the player to level 3, and the 100 points that follow
        // make one extra reward, which the reports call level 4.
        Club.OnLevelPurchased();
        Club.OnTicketPurchased(isCool: false);
        Club.OnLevelRewardCollected(1, isPremium: false, []);
        Club.AdjustProgress(100);
        Club.OnExtraRewardCollected();
        Club.OnMaxLevelReached();
        // Called twice on purpose: the finish is to be reported once.
        Club.OnMaxLevelReached();
        Assert.That(Told(), Is.EqualTo([
            "started 0 regular ", "progress 0 regular free", "progress 1 regular quest", "progress 2 regular quest", "progress 3 regular gems", "premium 3 premium ",
            "reward_taken 1 regular quest", "progress 4 premium quest", "reward_taken 4 premium quest", "finished 4 premium "]));

        Relaunch(TimeSpan.FromDays(30));
        Club.CollectEndSeasonRewards(collectRewards: true);
        // The season that was finished is not also reported as failed. The next one, left at level
        // 0, is.
        Assert.That(Told(), Is.EqualTo(["started 1 regular ", "progress 0 regular free"]));
        Relaunch(TimeSpan.FromDays(17));
        Assert.That(Told(), Is.EqualTo(["failed 0 regular "]));

        // Joins the report's name with three of its values and cuts off the common prefix. An
        // empty value leaves a trailing space, which the expected texts keep.
        static IEnumerable<string> Told() => PKBridgeManager.Instance.Native.Reports.InMemory.Where(static report => $"{report["name"]}".StartsWith("battle_pass_"))
            .Select(static report => $"{report["name"]} {report["param1"]} {report["extra1"]} {report["extra2"]}"["battle_pass_".Length..]);
    }

    [TestCase(100, false, 5)]
    [TestCase(0, true, 12)]
    public void WhatWasEarnedWithoutASightOfTheStartIsPaidToo(int points, bool hasTicket, int gems)
    {
        Begin();
        Club.AdjustProgress(points);
        if (hasTicket)
            Club.OnTicketPurchased(isCool: false);
        // The start popup was never marked as shown. 100 points still pay the free rows of levels
        // 0 and 1, 2 + 3 gems, and a ticket without points pays both rows of level 0, 2 + 10.
        Relaunch(TimeSpan.FromDays(30));
        Assert.That((Club.InProgress, new BattlePassEndedOpenAction().IsActive), Is.EqualTo((false, true)));
        var before = PlayerDataManager.Gems;
        Club.CollectEndSeasonRewards(collectRewards: true);
        Assert.That((PlayerDataManager.Gems - before, Club.InProgress), Is.EqualTo((gems, true)));
    }

    // The hours by which the clock is turned at one launch after the other. A date far in the past is believed from the next day on.
    [TestCase(24 * 10, -24 * 10)]
    [TestCase(24 * 40, -24 * 40)]
    [TestCase(-24 * 33, 24 * 33)]
    [TestCase(-24 * 100, 24)]
    [TestCase(-24 * 100, 24 * 100)]
    [TestCase(-14, 14)]
    public void AClockThatIsTurnedTakesNothing(params int[] hours)
    {
        Begin();
        Club.OnStartPopupShown();
        Club.OnTicketPurchased(isCool: true);
        Club.AdjustProgress(120);
        // Each launch also touches the club under the wrong date by spending a gem and setting a
        // flag, so that a season lost or replaced there would show at the end.
        foreach (var step in hours)
        {
            Relaunch(TimeSpan.FromHours(step));
            SpendGems(1);
            Club.UpdateShowTasksFlag(true);
        }
        Assert.That((Club.InProgress, Club.CurrentProgress, Club.IsTicketPurchased, Stalls), Is.EqualTo((true, 120, true, 1)));
        // A clock turned back must not stretch the season beyond its 28 days.
        Assert.That(Club.EndTime - Clock.Now, Is.LessThanOrEqualTo(TimeSpan.FromDays(28)));
    }

    // The days lead into the pause after the season, and into the next season.
    [TestCase(18, true)]
    [TestCase(30, true)]
    [TestCase(30, false)]
    public void OnlyASeasonThatWasClaimedUnderADateAheadIsOverForGood(int days, bool isClaimed)
    {
        Begin();
        // On 31 March the first season is over, but it had neither points nor a ticket. Nothing is
        // left to claim, so the calendar's season starts at once.
        Relaunch(TimeSpan.FromDays(29));
        Assert.That((Club.InProgress, Club.EndTime), Is.EqualTo((true, new DateTime(2026, 4, 17))));
        if (isClaimed)
            Club.AdjustProgress(120);
        var gems = PlayerDataManager.Gems;
        // 18 days lead to 18 April, in the pause, and 30 days to 30 April, in the next window.
        Relaunch(TimeSpan.FromDays(days));
        Club.CollectEndSeasonRewards(collectRewards: true);
        Assert.That(PlayerDataManager.Gems - gems, Is.EqualTo(isClaimed ? 5 : 0));

        Relaunch(TimeSpan.FromDays(-days));
        Relaunch(TimeSpan.FromDays(1));
        // Back on 1 April the season goes on only if nothing was claimed from it under the later
        // date. Otherwise its rewards could be earned a second time.
        Assert.That((Club.InProgress, Club.ShowEndPopup), Is.EqualTo((!isClaimed, false)));
        Relaunch(new DateTime(2026, 4, 19, 12, 0, 0) - Clock.Now);
        // A claimed season closes its own window only, and the one from 19 April opens in either
        // case.
        Assert.That((Club.InProgress, Club.EndTime), Is.EqualTo((true, new DateTime(2026, 5, 17))));
    }

    [Test]
    public void AfterAFlightWestOnItsFirstDayTheSeasonWaitsForThePlayer()
    {
        SetNow(new(2026, 3, 20, 1, 0, 0));
        Begin();
        Club.OnTicketPurchased(isCool: false);
        // Honolulu is ten hours behind UTC, so 01:00 on 20 March becomes 15:00 on the 19th, before
        // the window opens. The season pauses but keeps its ticket.
        Clock.Zone = TimeZoneInfo.FindSystemTimeZoneById("Pacific/Honolulu");
        Relaunch();
        Assert.That((Club.InProgress, Club.IsTicketPurchased), Is.EqualTo((false, true)));
        // SetNow reads this as midnight in the new zone, the moment at which the window opens
        // there.
        SetNow(new(2026, 3, 20));
        Pass(2);
        Assert.That((Club.InProgress, Club.IsTicketPurchased, Club.EndTime), Is.EqualTo((true, true, new DateTime(2026, 4, 17))));
    }

    [Test]
    public void WithoutATicketToSellThereIsNoSeason()
    {
        // Has to come before Begin, which sets up the purchases and then the club. The missing
        // product is reported once and no season starts.
        PurchaseConfig.RemoveAll<BattlePassTokenProduct>();
        Begin();
        Assert.That((Club.InProgress, Run.Errors.Count(static e => e.Contains("BattlePassTokenProduct"))), Is.EqualTo((false, 1)));
    }

    [Test]
    public void TheTicketRaisesTheLimitOnceAndItsStallLeavesWithTheSeason([Values("queue", "board", "storage")] string place)
    {
        Begin();
        Club.OnStartPopupShown();
        var energy = Saved.EnergyController.Amount;
        Club.OnTicketPurchased(isCool: true);
        Assert.That((Saved.EnergyController.Amount - energy, Saved.EnergyController.MaxEnergy, Stalls), Is.EqualTo((120, 120, 1)));
        // The stall starts in the reward queue. The other two runs take it out and put an equal
        // token on the board or into storage, because the season's end must remove it from each of
        // these places.
        if (place != "queue")
        {
            GameService.MainGameContainer.TaskRewardsDataManager.TryRemoveReward(Club.TokenType);
            var stall = TokensConfig.GetConfig(Club.TokenType, Club.TokenLevel)!.CreateData();
            if (place == "storage")
                Saved.StorageData.Tokens.Add(new() { Token = stall });
            Saved.SaveField(place == "board" ? [stall] : []);
        }

        Relaunch(TimeSpan.FromDays(30));
        Assert.That((Stalls, Saved.EnergyController.MaxEnergy), Is.EqualTo((0, 120)));
        Club.CollectEndSeasonRewards(collectRewards: false);
        Assert.That(Club.IsTicketPurchased, Is.False);
        // The limit was already raised by the first ticket. A second ticket, and then a relaunch,
        // must leave it at 120 instead of adding the bonus again.
        Club.OnTicketPurchased(isCool: false);
        Assert.That(Saved.EnergyController.MaxEnergy, Is.EqualTo(120));
        Relaunch();
        Assert.That(Saved.EnergyController.MaxEnergy, Is.EqualTo(120));
    }

    [TestCase(true, 15)]
    [TestCase(false, 5)]
    public void ATicketThatArrivesLateCountsForTheUnclaimedSeasonOrElseForTheNext(bool isUnclaimed, int gems)
    {
        Begin();
        Club.OnStartPopupShown();
        Club.AdjustProgress(100);
        // 17 April lies in the pause between two seasons.
        Relaunch(new DateTime(2026, 4, 17, 12, 0, 0) - Clock.Now);
        var before = PlayerDataManager.Gems;
        // Bought before the claim, the ticket adds the 10 gems of gold level 0 to the 5 free ones.
        // Bought after it, it is kept for the next season.
        if (isUnclaimed)
            Club.OnTicketPurchased(isCool: true);
        Club.CollectEndSeasonRewards(collectRewards: true);
        if (!isUnclaimed)
            Club.OnTicketPurchased(isCool: true);
        Assert.That((PlayerDataManager.Gems - before, Stalls), Is.EqualTo((gems, 0)));
        Relaunch(TimeSpan.FromDays(2));
        // No stall stands during the pause. It arrives with the next season in both runs, even
        // where the ticket itself was used up by the old one.
        Assert.That((Club.InProgress, Club.IsTicketPurchased, Stalls), Is.EqualTo((true, !isUnclaimed, 1)));
    }

    [Test]
    public void TheStallGivesSixCandlesAndThenRests()
    {
        Begin();
        Open("BattlePassProducer1");
        // Nine taps are more than the stall has to give, so the count of six shows that it stops
        // by itself.
        for (var tap = 0; tap < 9; tap++)
            Tap(0, 0);
        Pass(1);
        Assert.That(Grid.Holders.Count(static holder => holder.TokenData is { Type: TokenType.BattlePassPoint, Level: 1 }), Is.EqualTo(6));
    }

    [Test]
    public void LanternsWaitForTheNextSeason()
    {
        Begin();
        Club.OnStartPopupShown();
        Open("BattlePassPoint1 BattlePassPoint2");
        Tap(0, 0);
        Tap(0, 0);
        Pass(1);
        Assert.That((Club.CurrentProgress, Board.Grid.Cells[0, 0].TokenWrapper), Is.EqualTo((2, (TokenWrapper?)null)));
        SetNow(new(2026, 4, 1));
        Pass(2);
        // Outside a season the same two taps must neither collect the token nor change the points.
        Tap(1, 0);
        Tap(1, 0);
        Pass(1);
        Assert.That((Club.CurrentProgress, Board.At(1, 0).TokenData.Level), Is.EqualTo((2, 2)));
    }
}
