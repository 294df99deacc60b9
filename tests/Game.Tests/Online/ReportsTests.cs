/*
 * Calls the game's managers and Analytics directly and compares the report lines that result,
 * mostly on the board set up by the base class. Listen prepares analytics before each test and
 * clears the lines last, so that Told starts empty. Besides the lines, some tests read the
 * counters that AnalyticsDataManager keeps per milestone, or the errors that were logged.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;
using Lumora.Online;
using Lumora.Shop;
using Lumora.Story;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Tests;

/// <summary>Tests which reports follow from what happens in the game.</summary>
public class ReportsTests : BoardTest
{
    private readonly TestDevice _device = new();

    protected override GameOptions Options => base.Options with { Device = _device };

    private static List<string> Told => ToldReports.Lines;

    [SetUp]
    public void Listen()
    {
        // A purchase test takes the shared device offline, so it has to be set online again for
        // each test.
        _device.Online = true;
        Analytics.Init();
        AnalyticsDataManager.Init();
        // Read only for its effect, before the lines are cleared, so that nothing told by it gets
        // into a test.
        _ = GameService.MainGameContainer;
        ToldReports.Forget();
    }

    [Test]
    public void ChangesOfCurrencyTellTheBalanceBeforeThem()
    {
        foreach (var (amount, currency) in (ReadOnlySpan<(int, Currency)>)[(20, Currency.Gems), (5, Currency.Gems), (3, Currency.Stars), (4, Currency.Stars), (9, Currency.Likes), (8, Currency.Bucks)])
            PlayerDataManager.Receive(amount, currency, GamePlacement.MailReward, default);
        foreach (var currency in (ReadOnlySpan<Currency>)[Currency.Gems, Currency.Stars, Currency.Bucks])
            PlayerDataManager.Spend(2, currency, GamePlacement.SkinShop, default);
        PlayerDataManager.Spend(0, Currency.Bucks, GamePlacement.SkinShop, default);

        // The second number is the balance before the change and is left out at zero: 20 gems come
        // to nothing, then 5 come to 20, and 2 are spent from 25. Likes, spent stars and a
        // spending of 0 tell nothing.
        Assert.That(Told, Is.EqualTo([
            "trackHardIncome 20 MailReward", "trackHardIncome 5 20 MailReward", "stars_income 3 MailReward", "stars_income 4 3 MailReward", "trackSoftIncome 8 MailReward",
            "trackHardOutcome 2 25 SkinShop", "trackSoftOutcome 2 8 SkinShop",
        ]));
        var milestone = AnalyticsDataManager.MilestoneDatas[AnalyticsDataManager.TaskMilestoneId];
        // Spent stars have no line of their own, but they are counted here like the others.
        Assert.That((milestone.SpentGems, milestone.SpentStars, milestone.SpentBucks), Is.EqualTo((2, 2, 2)));
    }

    [Test]
    public void EnergyThatTimeBringsBackIsToldAsWell()
    {
        Saved.EnergyController.Set(50);
        ToldReports.Forget();
        Pass(6);
        // One point is gained on top of the 50 set before, and the timer is named as its source.
        Assert.That(Told, Is.EqualTo(["energy_income 1 50 EnergyController_Timer"]));
    }

    /// <summary>
    /// The code is 1 for success and empty when the purchase is cancelled or interrupted. For a
    /// failure it depends on the connection: 3 online, 2 offline.
    /// </summary>
    [TestCase(PurchaseError.None, true, "1")]
    [TestCase(PurchaseError.UserCancelled, true, "")]
    [TestCase(PurchaseError.PaymentInterrupted, false, "")]
    [TestCase(PurchaseError.Failed, true, "3")]
    [TestCase(PurchaseError.Failed, false, "2")]
    public void APurchaseTellsHowItEnded(PurchaseError error, bool isOnline, string code)
    {
        _device.Online = isOnline;
        var product = new BundleProduct();
        Analytics.TrackIapResult(product, new(error == PurchaseError.None ? product : null, error), new() { Source = "MainPage", IsUserCaused = true });
        // An empty code would leave two spaces in the expected line, so they are made one.
        Assert.That(Told, Is.EqualTo([$"iap_result 1 {code} MainPage".Replace("  ", " ")]));
    }

    [Test]
    public void APurchaseThatCannotBeIsToldAndCountedAsWell() => Play(static async () =>
    {
        await PurchaseManager.Purchase(new BundleProduct(), new() { Source = "MergePage" });
        Assert.That(Told, Is.EqualTo(["iap_attempt 2 MergePage", "iap_result 2 3 MergePage"]));
        // The counter rises although the purchase failed.
        Assert.That(AnalyticsDataManager.MilestoneDatas[AnalyticsDataManager.EnergyMilestoneId].TakenInAppsCount, Is.EqualTo(1));
    });

    [Test]
    public void AFullBoardIsToldOnceUntilItChanges()
    {
        Open("c1 c1");
        ToldReports.Forget();
        for (var tap = 0; tap < 3; tap++)
            Board.NoEmptyCells(default);
        // Three calls on an unchanged board give one line. The drag below changes the board, and
        // the next call is told again.
        Assert.That(Told, Is.EqualTo(["not_enough_space"]));
        Drag((0, 0), (1, 0));
        Board.NoEmptyCells(default);
        Assert.That(Told.Count(static told => told == "not_enough_space"), Is.EqualTo(2));
    }

    [Test]
    public void SkipsAreNumberedThroughTheWholeGame()
    {
        var (episode, next) = (new EpisodeTimeScaleManager(), new EpisodeTimeScaleManager());
        episode.OnSkipClick();
        episode.OnSkipClick();
        next.OnSkipClick();
        // The first number runs on through all managers, while the second starts again with each:
        // the first click on the second manager gives 3 and 1.
        Assert.That(Told, Is.EqualTo(["skip_clicked 1 1 choice", "skip_clicked 2 2 choice", "skip_clicked 3 1 choice"]));
    }

    [Test]
    public void AWithdrawnConsentEndsThemAndLeavesEvenTheirContextUnbuilt()
    {
        Saved.EnergyController.SpendEnergy();
        ToldReports.Forget();
        PKManager.Instance.RevokeGdprConsent();
        PlayerDataManager.Receive(20, Currency.Gems, GamePlacement.MailReward, default);
        Analytics.TrackTaskAvailable([new()]);
        Analytics.TrackMergeLevelStarted();
        RoomManager.CompleteRoom(Room.Hall);
        // Only the reports stop. The gems still arrive, and the energy point spent before the
        // withdrawal is still counted after all these calls.
        Assert.That((Told.Count, PlayerDataManager.Gems, AnalyticsDataManager.GetSpentEnergyContext()), Is.EqualTo((0, 20, 1)));
    }

    [Test]
    public void ABrokenReportIsLoggedAndItsCallerGoesOn()
    {
        // Null targets make this report fail while it is put together. The error is logged once
        // and not thrown, so the next report is still told.
        Analytics.TrackTaskAvailable([new TaskData { Targets = null! }]);
        Analytics.TrackNotEnoughEnergy();
        Assert.That((Run.Errors.Count(), Told[^1]), Is.EqualTo((1, "not_enough_energy")));
    }

    [Test]
    public void AClassHasOneAction()
    {
        Analytics.RegisterPageOpenCompleteAction<MergePage>(static _ => { });
        Analytics.UnregisterPageOpenCompleteAction<PhonePage>();
        // MergePage already has an action when the test begins, so a second is refused; PhonePage
        // has none to remove. Both cases log an error and throw nothing.
        Assert.That(Run.Errors, Is.EqualTo(["Action for key [MergePage] exists!", "Action for key [PhonePage] doesn't exists!"]));
    }
}
