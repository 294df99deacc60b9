/*
 * Plays each event from its start to its end and compares the reports made on the way with the
 * expected lines. Before each test the game is led to the main page and earlier reports are
 * forgotten. Told then gives the reports of the event and Offered the ids of offers, both read
 * anew from the shared list at each use. Show opens popups one at a time, so that the reports come
 * in a fixed order.
 */
using Lumora.Events;
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Shop;
using Velmoran.AssetManagement;

namespace Lumora.Tests;

/// <summary>Tests the reports of each event, from its start to its result.</summary>
public class EventReportsTests : PlayedGameTest
{
    /// <summary>
    /// The id is the last word of the line.
    /// </summary>
    private static IEnumerable<string> Offered => ToldReports.Lines.Where(static line => line.StartsWith("iap_offer")).Select(static line => line.Split(' ')[^1]);
    /// <summary>
    /// Picks lines by the event name in their data and cuts off "event_", so "event_started {…}"
    /// becomes "started {…}".
    /// </summary>
    private static IEnumerable<string> Told => ToldReports.Lines.Where(static line => line.Contains("event_name")).Select(static line => line["event_".Length..]);

    [SetUp]
    public void GoOnlyWhereTheTestLeads() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        ToldReports.Forget();
    });

    [Test]
    public void ThePicnic() => Run.Play(async () =>
    {
        TrialPicnic.Start(takesAll: false);
        (await Show<AdditionalGridEventStartPopup>()).PlayButton.OnClick();
        await Reach<EventMergePage>();
        await TrialOffers.TurnDown();
        TrialPicnic.ReachLevel(2);
        // Reaching the level opens this popup without a call from the test, so Show would be wrong
        // here: it would open another.
        await Until(static () => BasePopup.Top is AdditionalGridEventLevelUpPopup { ViewState: ViewState.Opened });
        ((AdditionalGridEventLevelUpPopup)BasePopup.Top!).ClaimButton.OnClick();
        // The milestone is not reported at once after the claim. Without this wait the next popup
        // could open first.
        await Until(static () => Told.Any(static told => told.StartsWith("milestone")));
        await Show<AdditionalGridEventRewardsPopup>(new PurchaseViewParam());
        await Popup.CloseAllAsync();
        AdditionalGridEventDataManager.OnTicketPurchasedSuccessfully(addRewards: false);
        // The ticket is bought by now, so opening the popup again must not report the offer again:
        // the ticket's id is expected once.
        await Show<AdditionalGridEventRewardsPopup>(new PurchaseViewParam());
        await Popup.CloseAllAsync();
        Assert.That(Offered, Is.EqualTo(["offer_barons_picnic", AdditionalGridEventDataManager.Ticket!.Id]));
        AdditionalGridEventDataManager.End();
        // The result follows some time after the end, so the test waits for it before it compares.
        await Until(static () => Told.Last().StartsWith("result"));
        Assert.That(Told, Is.EqualTo([
            """is_available {"event_name":"beachpicnic"}""", """screen_open {"event_name":"beachpicnic"}""", """started {"event_name":"beachpicnic"}""",
            """milestone {"milestone_number":1,"event_name":"beachpicnic"}""", """upgrade {"milestone_number":1,"event_name":"beachpicnic"}""",
            """result {"milestones_count":1,"event_name":"beachpicnic"}""",
        ]));
    }, limit: 120);

    [Test]
    public void TheButterflies() => Run.Play(async () =>
    {
        Assets.DownloadManager.BackgroundContentDownloader.Download().Forget();
        TrialFeatures.PrepareButterflies();
        await Until(static () => MergeCatchEventManager.ShowStartPopup);
        (await Show<MergeCatchEventStartPopup>()).BeginButton.OnClick();
        await Reach<MergePage>();
        var thing = new TokenData { Type = TokenType.CoffeeToGo, Level = 3 };
        // Two equal catches, but only the first makes a milestone, the one numbered 0. Its count
        // is therefore caught / 2.
        for (var i = 0; i < 2; i++)
        {
            MergeCatchEventDataManager.AddButterfly(thing, isScoreDoubled: false);
            MergeCatchEventDataManager.CollectButterfly(MergeCatchEventDataManager.GetOccupiedTokenData(thing)!, out _);
        }
        var road = MergeCatchEventManager.CurrentConfig!;
        var (caught, first) = (MergeCatchEventDataManager.CollectedButterflies, road.GetTrophyRoadLevelConfig(0)!.CurrencyThreshold);
        // Adds just what is missing to the first threshold, so exactly one level of the road is
        // reached.
        MergeCatchEventManager.CountDebug(first - caught);
        // An update may have removed levels that the player has completed.
        MergeCatchEventDataManager.CollectTrophyRoadReward(99);
        (await Show<MergeCatchEventTrophyRoadPopup>()).PlayButton.OnClick();
        // Opening the road offers the golden ticket, and its id must come once.
        Assert.That(Offered, Is.EqualTo([MergeCatchEventManager.GoldenTicketProduct!.Id]));
        await Show<MergeCatchEventSeasonEndPopup>();
        // Only rows with a higher score count, so the player's own row does not. With two rows
        // above, the place is 3.
        var place = 1 + MergeCatchEventManager.GetLeaderboardData().Count(row => row.Score > first);
        // screen_open and started come after the milestones, as the road popup makes them and not
        // the start popup. Reward 99 gives milestone 100 without a name, because the configuration
        // has no such level, and it is left out of milestones_count. all_butterflies_count holds
        // only the caught ones, without those that CountDebug added.
        Assert.That(Told, Is.EqualTo([
            """is_available {"event_name":"butterfly"}""",
            $$"""milestone {"butterflies_count":{{caught / 2}},"milestone_number":0,"milestone_name":"0_butterflies","event_name":"butterfly"}""",
            $$"""milestone {"butterflies_count":{{first}},"milestone_number":1,"milestone_name":"{{first}}_butterflies","event_name":"butterfly"}""",
            $$"""milestone {"butterflies_count":{{first}},"milestone_number":100,"event_name":"butterfly"}""",
            $$"""screen_open {"butterflies_count":{{first}},"event_name":"butterfly"}""", $$"""started {"butterflies_count":{{first}},"event_name":"butterfly"}""",
            $$"""result {"butterflies_count":{{first}},"all_butterflies_count":{{caught}},"milestones_count":1,"place":{{place}},"event_name":"butterfly"}""",
        ]));
    });

    [Test]
    public void TheFlowers() => Run.Play(async () =>
    {
        await TrialFlowers.Start();
        (await Show<CurrencyFarmingEventStartPopup>()).Button.OnClick();
        await Reach<MergePage>();
        var first = CurrencyFarmingEventDataManager.NextCheckpoint!.CurrencyAmount;
        // One more than the checkpoint needs, so the reports show that they carry the real amount
        // and not the threshold.
        CurrencyFarmingEventDataManager.ApplyCurrency(first + 1);
        CurrencyFarmingEventDataManager.CollectCurrentCheckPoint();
        // The result is reported with this popup, so the currency and the reward have to come
        // before it.
        await Show<CurrencyFarmingEventFinishedPopup>();
        Assert.That(Told, Is.EqualTo([
            """is_available {"event_name":"windowboxes"}""", """screen_open {"currency_count":0,"event_name":"windowboxes"}""", """started {"currency_count":0,"event_name":"windowboxes"}""",
            $$"""milestone {"currency_count":{{first + 1}},"milestone_number":1,"milestone_name":"1_windowboxes","event_name":"windowboxes"}""",
            $$"""result {"currency_count":{{first + 1}},"milestones_count":1,"event_name":"windowboxes"}""",
        ]));
    });

    [Test]
    public void TheBakeOff() => Run.Play(async () =>
    {
        TrialBakeOff.Start();
        (await Show<MergeChallengeStartPopup>()).BeginButton.OnClick();
        await Reach<MergePage>();
        (await Show<MergeChallengeProgressPopup>(new MergeChallengeProgressPopup.Param())).PlayButton.OnClick();
        TrialBakeOff.Take(1);
        // Read between the two calls, since the first milestone carries the sum of that moment and
        // the result carries the later one.
        var one = MergeChallengeDataManager.CollectedCurrencySum;
        TrialBakeOff.Take(MergeChallengeConfig.ProgressBarParams.CheckPoints.Count);
        var (all, steps) = (MergeChallengeDataManager.CollectedCurrencySum, MergeChallengeDataManager.CurrentCheckPointIndex);
        // With the last step taken, opening the progress popup again reports the result.
        await Show<MergeChallengeProgressPopup>(new MergeChallengeProgressPopup.Param());
        // How many milestones there are depends on the configuration. So only the first is
        // compared, moved to the end of the list, and the others are left out.
        Assert.That(Told.Where(static told => !told.StartsWith("milestone")).Append(Told.First(static told => told.StartsWith("milestone"))), Is.EqualTo([
            """is_available {"event_name":"merge_challenge"}""", """screen_open {"bucks_count":0,"event_name":"merge_challenge"}""", """started {"bucks_count":0,"event_name":"merge_challenge"}""",
            $$"""result {"bucks_count":{{all}},"milestones_count":{{steps}},"event_name":"merge_challenge"}""",
            $$"""milestone {"bucks_count":{{one}},"milestone_number":1,"milestone_name":"1_merge_challenge","event_name":"merge_challenge"}""",
        ]));
    });

    [Test]
    public void TheHoops() => Run.Play(async () =>
    {
        await TrialHoops.Start();
        await Show<SpawnThrowEventPopup>(new SpawnThrowEventPopupViewParam { State = SpawnThrowEventPopupState.Start });
        await Popup.CloseAllAsync();
        // How many balls the first milestone takes is up to the configuration, so the loop goes on
        // until it is reached.
        while (SpawnThrowEventManager.MilestoneNumber == 0)
            SpawnThrowEventManager.OnBallCollected();
        // The milestone's name is the checkpoint and not the milestone's number, so it is read
        // here, along with the score, before the event ends.
        var (score, step) = (SpawnThrowEventManager.CurrentProgress, SpawnThrowEventDataManager.GetLastCompletedCheckpoint());
        await Show<SpawnThrowEventPopup>(new SpawnThrowEventPopupViewParam { State = SpawnThrowEventPopupState.End });
        Assert.That(Told, Is.EqualTo([
            """is_available {"event_name":"hoops"}""", """screen_open {"score":0,"event_name":"hoops"}""", """started {"score":0,"event_name":"hoops"}""",
            $$"""milestone {"score":{{score}},"milestone_number":1,"milestone_name":"{{step}}","event_name":"hoops"}""",
            $$"""result {"score":{{score}},"milestones_count":1,"event_name":"hoops"}""",
        ]));
    });

    private static Task Until(Func<bool> condition) => Wait.Until(condition, Game.Running);

    /// <summary>
    /// Opens a popup once all others are closed and returns it when it is fully open, so that its
    /// buttons can be pressed. If an earlier popup stays open, this waits on, so tests close theirs
    /// first.
    /// </summary>
    private static async Task<T> Show<T>(ViewParam? param = null) where T : BasePopup
    {
        await Until(static () => BasePopup.IsStackEmpty);
        BasePopup.Open<T>(param);
        // The type is checked together with the state, because another popup could lie on top.
        await Until(static () => BasePopup.Top is T { ViewState: ViewState.Opened });
        return (T)BasePopup.Top!;
    }
}
