/*
 * Moves the clock to a wrong date and back for each known event, and checks that the visit neither
 * loses progress nor pays a second time. Parts gives the events the same three steps (launch,
 * score, claim), while KnownEvent supplies what is read back: whether the event is on, its end and
 * its points. A test launches and scores first, notes end and points, then uses Come to restart
 * the game some days away and launch the event again. Tickets adds buying and earning for the two
 * events tested with a ticket.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.House;
using Lumora.Meta;
using Lumora.Scenes;
using Lumora.Shop;

namespace Lumora.Tests;

/// <summary>Each event is visited once under a wrong date and then under the right one again, with the shipped settings.</summary>
public class WrongDateTests : GameTest
{
    /// <param name="Launch">Starts the event's manager, as a launch does.</param>
    /// <param name="Score">Lets the player see the event begin and gain some points.</param>
    /// <param name="Claim">Shows the event's result to the player, if it is due.</param>
    private sealed record Part(Action Launch, Action Score, Action Claim);

    /// <summary>
    /// Keyed by the names in KnownEvent.All. A known event without an entry here fails its cases at
    /// the lookup, so a new event needs its three steps added.
    /// </summary>
    private static readonly Dictionary<string, Part> Parts = new()
    {
        ["flowers"] = new(
            static () =>
            {
                // Set through the indexer because a launch is repeated after each restart; Add
                // would throw if the key were still there.
                CurrencyFarmingEventContentConfig.Contents["WindowBoxes"] = new();
                CurrencyFarmingEventDataManager.Init();
                TrialFeatures.Unlock(FeatureNames.CurrencyFarmingEvent);
            },
            static () =>
            {
                CurrencyFarmingEventDataManager.OnStartScreenSeen();
                CurrencyFarmingEventDataManager.ApplyCurrency(7);
            },
            static () =>
            {
                // Under a date that was set back the screen may not be due, and then claiming does
                // nothing.
                if (CurrencyFarmingEventDataManager.IsFinishScreenDue)
                    CurrencyFarmingEventDataManager.OnFinishScreenSeen();
            }),
        ["butterflies"] = new(
            static () => TrialFeatures.StartButterflies(isShort: false),
            static () => MergeCatchEventManager.CountDebug(7),
            static () => MergeCatchEventManager.TakeLeaderboardReward()),
        ["hoops"] = new(
            static () =>
            {
                SpawnThrowEventContentConfig.Contents["Hoops"] = new();
                SpawnThrowEventManager.Init();
                TrialFeatures.Unlock(FeatureNames.SpawnThrowEvent);
            },
            static () =>
            {
                SpawnThrowEventManager.OnStartPopupShown();
                SpawnThrowEventManager.OnBallCollected();
            },
            static () =>
            {
                if (SpawnThrowEventManager.ShowEndPopup)
                    SpawnThrowEventManager.OnEndPopupShown();
            }),
        ["bake-off"] = new(
            static () => TrialBakeOff.Start(),
            static () =>
            {
                MergeChallengeDataManager.OnStartPopupShown();
                TrialBakeOff.Earn(1);
            },
            static () => MergeChallengeDataManager.OnResultShown()),
        ["picnic"] = new(
            static () => TrialPicnic.GoOn(),
            static () =>
            {
                AdditionalGridEventDataManager.OnStartScreenSeen();
                AdditionalGridEventDataManager.Adjust(1);
            },
            static () =>
            {
                // Returning early keeps a picnic that is still running from being replaced by
                // SetUpNext.
                if (!AdditionalGridEventDataManager.IsFinishScreenDue)
                    return;
                AdditionalGridEventDataManager.OnFinishScreenSeen();
                AdditionalGridEventDataManager.SetUpNext();
            }),
        ["cup"] = new(
            static () =>
            {
                TrialCup.Open();
                ChampionsCupEventManager.Init();
            },
            static () => TrialCup.Score(5000),
            static () =>
            {
                // The emptied list is saved explicitly because a restart follows the claim, and
                // the results should not come back with it.
                TownCupDataManager.Instance.Data.Results.Clear();
                TownCupDataManager.Instance.Save();
                ChampionsCupEventDataManager.OnLeagueResultClaimed();
            }),
        ["club"] = new(
            static () =>
            {
                PurchaseConfig.Init();
                BattlePassDataManager.Init();
                TrialFeatures.Unlock(FeatureNames.BattlePass);
            },
            static () =>
            {
                BattlePassDataManager.OnStartPopupShown();
                BattlePassDataManager.AdjustProgress(120);
            },
            static () => BattlePassDataManager.CollectEndSeasonRewards(collectRewards: true)),
    };

    /// <summary>
    /// Has to stay below Parts: static fields are initialised in the order they are written, and
    /// Parts is read here.
    /// </summary>
    private static readonly Dictionary<string, (Action Buy, Action Earn, Func<bool> Has)> Tickets = new()
    {
        ["butterflies"] = (static () => MergeCatchEventManager.OnGoldenTicketPurchasedSuccessfully(addRewards: true), Parts["butterflies"].Score, static () => MergeCatchEventManager.HasGoldenTicket),
        ["picnic"] = (static () =>
        {
            AdditionalGridEventDataManager.OnStartScreenSeen();
            AdditionalGridEventDataManager.OnTicketPurchasedSuccessfully(addRewards: true);
        }, static () => TrialPicnic.ReachLevel(2), static () => AdditionalGridEventDataManager.IsPremiumPurchased),
    };

    private static string[] Names => [.. KnownEvent.All.Select(static known => known.Name)];

    [Test]
    public void ItCostsADayAtMostAndPaysNothingTwice([ValueSource(nameof(Names))] string name, [Values(-33, 10, 40)] int days, [Values] bool isClaimed)
    {
        var (known, part) = (KnownEvent.All.Single(known => known.Name == name), Parts[name]);
        Launch(part);
        part.Score();
        Run.Step(5);
        var (end, points) = (known.End(), known.Points());
        // Comparing points with itself leaves the first half to check IsOn alone; the second half
        // rejects zero points, with which the later comparisons would prove little.
        Assert.That((known.IsOn(), points), Is.EqualTo((true, points)).And.Not.EqualTo((true, 0)));

        Come(part, days);
        if (isClaimed)
            part.Claim();
        // There is nothing to claim at the end of the bake-off.
        var isOverForGood = isClaimed && Clock.Now >= end && name != "bake-off";
        // isOverForGood was settled while the clock was still wrong, since after the way back the
        // end lies ahead again. With -33 days it is never true.
        Run.Step(5);
        Come(part, -days);
        if (isOverForGood)
        {
            Come(part, 1);
            // A claimed run must not return. Either no event is on, or another run with a
            // different end is on and starts without points.
            Assert.That((known.End() == end && known.IsOn(), known.IsOn() && known.Points() > 0), Is.EqualTo((false, false)));
            return;
        }
        // Not claimed, or not over under the wrong date: the same run goes on with its end and
        // points untouched, and still does a day later.
        Assert.That((known.IsOn(), known.End(), known.Points()), Is.EqualTo((true, end, points)));
        Come(part, 1);
        Assert.That((known.IsOn(), known.End(), known.Points()), Is.EqualTo((true, end, points)));
    }

    [Test]
    public void ATicketIsForTheRunInWhichItPays([Values("butterflies", "picnic")] string name, [Values] bool hasPaid)
    {
        var (known, part, ticket) = (KnownEvent.All.Single(known => known.Name == name), Parts[name], Tickets[name]);
        Launch(part);
        ticket.Buy();
        if (hasPaid)
            ticket.Earn();
        Come(part, 40);
        part.Claim();
        // With a ticket that has paid, the player stays at the later date (zero days still means a
        // restart and a launch); otherwise she returns to the right one.
        Come(part, hasPaid ? 0 : -40);
        // Looks day by day for the next run. The limit of 30 turns an event that never comes into
        // a failed assertion instead of an endless loop.
        for (var days = 0; days < 30 && !known.IsOn(); days++)
            Come(part, 1);
        Assert.That((known.IsOn(), ticket.Has()), Is.EqualTo((true, !hasPaid)));
    }

    /// <summary>
    /// The days count from the present clock, so 10 and then -10 lead back to the right date.
    /// </summary>
    private void Come(Part part, int days)
    {
        Restart(TimeSpan.FromDays(days));
        Launch(part);
    }

    private void Launch(Part part)
    {
        // Set again at every launch, so that the borders between days do not depend on the zone of
        // the machine.
        Clock.Zone = TimeZoneInfo.Utc;
        HouseDataManager.SetCurrentRoom(Room.Hall);
        TrialFeatures.Unlock(FeatureNames.Calendar);
        part.Launch();
        Run.Step(5);
    }
}
