/*
 * Drives purchases from the store's dialog to the credited goods and the counters in the top bar.
 * OpenPage builds cameras, catalogue and page before each test, and ReadTheLog afterwards fails a
 * test that logged errors. Most tests start a purchase without awaiting it, answer the dialog as
 * the player, and then compare balances, bars or notices at chosen moments. Balances change at
 * once while the bars follow with the animation, so the waits between the assertions matter.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;
using Lumora.Scenes;
using Lumora.Shop;

namespace Lumora.Tests;

/// <summary>Tests of the store's dialog and of what a bundle pays, over a page with the top bar.</summary>
public class PurchaseTests : GameTest
{
    private readonly Player _player = new();

    private static BundleProduct Bundle => PurchaseManager.GetProduct<BundleProduct>("Bundle")!;
    private static int Energy => PlayerDataManager.GetQuantity(Currency.Energy);

    /// <summary>
    /// The catalogue is loaded before PurchaseManager.Init, which reads it, and the page opens only
    /// once the managers are ready. The 60 steps give the page time to finish opening before a test
    /// acts.
    /// </summary>
    [SetUp]
    public void OpenPage()
    {
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        TopBarScene.UnlockAll();
        PurchaseConfig.Instance.FromJson(StoreScene.Catalogue);
        PurchaseManager.Init();
        PurchaseDataManager.Init();
        ShellScene.Prepare();
        BasePage.Open<BoardPage>();
        Run.Step(60);
    }

    [TearDown]
    public void ReadTheLog() => Assert.That(Run.Errors, Is.Empty);

    /// <summary>
    /// Returns the running purchase, so that the caller can answer the dialog before awaiting it.
    /// The places are all zero vectors; only their number differs between tests.
    /// </summary>
    private static Task<bool> BuyBundle(int places = 3, bool hideBar = true) => Bundle.Purchase(new(), new Vector3[places], GamePlacement.ShopPopup_Bundles, hideBar);

    [Test]
    public void ABundleIsCreditedAtOnceToTheBoardInUseAndItsBuyerGoesOnAfterThreeSeconds() => Run.Play(async () =>
    {
        GameService.EventBoardSettings = BoardSettings.Main;
        var board = GameService.TryCreateGameContainer("Picnic", resetManagersData: true)!;
        GameService.SetCurrentGameContainer("Picnic");
        var energy = Energy;

        // Two places are fewer than the kinds of goods in the bundle, and everything must be
        // credited all the same.
        var purchase = BuyBundle(places: 2);
        await TrialStore.Buy(_player);
        Assert.That((PlayerDataManager.Gems, PlayerDataManager.Bucks, Energy - energy), Is.EqualTo((30, 200, 50)));
        // The tokens go to the event board because it is the current one at the time of the
        // purchase.
        Assert.That(board.TaskRewardsDataManager.Rewards, Is.EqualTo(Enumerable.Repeat(new RewardConfig.TokenConfig(TokenType.Pie, 2), 3)));

        await Wait.Seconds(0.8, Game.Running);
        // The wallet already holds 30 gems, but the bar shows 0 until they land. Meanwhile it is
        // lifted to the message box layer, whose camera has to be on for it to be seen.
        Assert.That((MainTopBar.GemsBar.Value, MainTopBar.GemsBar.Object.Layer), Is.EqualTo((0, LayerHelper.MessageBox)), "the gems are on their way");
        Assert.That(CameraManager.GetCamera(LayerHelper.MessageBox, true)!.Enabled);
        await Wait.Seconds(2, Game.Running);
        // At 2.8 seconds the buyer is still held; at 3.1 the purchase must have ended with true,
        // although the bars may still be counting.
        Assert.That(purchase.IsCompleted, Is.False);
        await Wait.Seconds(0.3, Game.Running);
        Assert.That(purchase.IsCompleted && await purchase);

        await Wait.Seconds(2, Game.Running);
        Assert.That((MainTopBar.GemsBar.Value, MainTopBar.BucksBar.Value, MainTopBar.GemsBar.Object.Layer), Is.EqualTo((30, 200, LayerHelper.Page)));
    });

    [Test]
    public void HiddenEnergyBorrowsThePlaceOfTheLevel([Values] bool hideBar) => Run.Play(async () =>
    {
        // Only likes and gems are shown, so the energy has no place of its own when the bundle
        // pays it.
        await MainTopBar.Instance!.DoShow(LayerHelper.Page, false, false, false, Currency.Likes, Currency.Gems);
        BasePopup.Open<GiftPopup>();
        await Wait.Seconds(1, Game.Running);
        // Not awaited, because the swapped bars have to be seen while the purchase is still under
        // way.
        BuyBundle(hideBar: hideBar).Forget();
        await TrialStore.Buy(_player);
        await Wait.Seconds(1.2, Game.Running);
        Assert.That((MainTopBar.EnergyBar.IsShowed, MainTopBar.LevelBar.IsShowed), Is.EqualTo((true, false)));

        await Wait.Seconds(4, Game.Running);
        Assert.That((MainTopBar.EnergyBar.IsShowed, MainTopBar.LevelBar.IsShowed), Is.EqualTo((false, true)));
        // With hideBar the bars sink back to the page; without it they stay on the layer of the
        // gift popup, which is still open.
        Assert.That(new[] { MainTopBar.LevelBar.Object.Layer, MainTopBar.GemsBar.Object.Layer }, Is.All.EqualTo(hideBar ? LayerHelper.Page : LayerHelper.Popup));
    });

    /// <summary>
    /// The expected text fixes the order of notices: completion is reported for each outcome, with
    /// None as the error of a success, and comes before the awaiting buyer goes on. Success is
    /// reported ahead of completion. The back key counts as a cancel, while "fail" confirms the
    /// dialog and is then refused by the store.
    /// </summary>
    [TestCase("buy", "started succeeded None resumed")]
    [TestCase("cancel", "started UserCancelled resumed")]
    [TestCase("back", "started UserCancelled resumed")]
    [TestCase("fail", "started Failed resumed")]
    public void TheDialogIsAnsweredAboveEverythingAndOnlyASuccessCounts(string answer, string heard) => Run.Play(async () =>
    {
        List<string> notices = [];
        PurchaseManager.PurchaseStarted += (_, _) => notices.Add("started");
        PurchaseManager.PurchaseSucceeded += (_, _) => notices.Add("succeeded");
        PurchaseManager.PurchaseCompleted += (_, result, _) => notices.Add($"{result.Error}");
        DebugVariables.NextPurchase = answer == "fail" ? PurchaseTrouble.Fails : PurchaseTrouble.None;
        BasePopup.Open<GiftPopup>();
        BaseMessageBox.Open<QuestionBox>();
        await Wait.Seconds(1, Game.Running);
        // A popup, a message box, an input blocker and a fade are all up when the dialog opens,
        // and it must still be visible and answerable.
        using var blocker = new BlockerScope(LayerHelper.MessageBox, true);
        await Fade.ShowRegular(0.1f);

        var purchase = BuyBundle();
        await _player.See("Picnic");
        await _player.See("$9.99");
        if (answer == "back")
            Player.Press(Key.Escape);
        else
            await (answer == "cancel" ? TrialStore.Cancel(_player) : TrialStore.Buy(_player));
        var isBought = await purchase;
        notices.Add("resumed");

        Assert.That(string.Join(' ', notices), Is.EqualTo(heard));
        Assert.That((isBought, PlayerDataManager.Gems, PurchaseDataManager.PurchasesCount), Is.EqualTo(answer == "buy" ? (true, 30, 1) : (false, 0, 0)));
        // The message box is still open, so the back key closed the dialog alone. No payment is
        // left in the ledger after any of the answers.
        Assert.That((BaseMessageBox.Top != null, TrialStore.Dialog == null, StoreLedger.Instance.Data.Payments.Count), Is.EqualTo((true, true, 0)));
    });

    [Test]
    public void ADoubleTapBuysNothingAndASecondPurchaseEndsAsCancelled() => Run.Play(async () =>
    {
        // A product without an id is refused straight away, with no dialog to answer.
        Assert.That((await PurchaseManager.Purchase(new BundleProduct(), new())).Error, Is.EqualTo(PurchaseError.ProductUnavailable));

        var first = PurchaseManager.Purchase(Bundle, new());
        // This tap comes as soon as the button appears, like the second half of a double tap, and
        // must not confirm. The first purchase is therefore still pending when the second one is
        // turned away.
        await _player.Tap("Sheet/Confirm");
        Assert.That((await PurchaseManager.Purchase(Bundle, new())).Error, Is.EqualTo(PurchaseError.UserCancelled));
        Assert.That(first.IsCompleted, Is.False);

        // Left running so that the test resumes directly from the first purchase's answer and
        // starts the next one at that very point.
        TrialStore.Buy(_player).Forget();
        Assert.That((await first).Product, Is.SameAs(Bundle));
        var next = PurchaseManager.Purchase(Bundle, new());
        await TrialStore.Buy(_player);
        Assert.That((await next).IsSuccess, "one may begin inside the answer to the last");
    });

    [Test]
    public void ReportsSayWhereTheReasonWasMadeAndWhetherThePlayerAsked() => Run.Play(async () =>
    {
        await Wait.Until(static () => PKManager.Instance.IsInitialized, Game.Running);
        // Created while only the page is open, so its reason stays BoardPage even though it is
        // reported after the gift popup has opened. The parameter made below, with the popup up,
        // gets BoardPage/GiftPopup.
        var asked = new PurchaseViewParam { IsUserCaused = true };
        BasePopup.Open<GiftPopup>();
        await Wait.Seconds(1, Game.Running);
        Analytics.Shop(asked.Reason);
        Analytics.TrackIapOffer("Pack", new());
        await Wait.Seconds(1, Game.Running);

        // The number after the name is 1 when the player asked and 2 otherwise. The shop report
        // has no tag, hence the trailing space in its expected text.
        Assert.That(PKBridgeManager.Instance.Native.Reports.InMemory.TakeLast(2).Select(r => $"{r["name"]} {r["param1"]} {r["extra1"]} {r["tag"]}"),
            Is.EqualTo(["shop 1 BoardPage ", "iap_offer 2 BoardPage/GiftPopup Pack"]));
    });
}
