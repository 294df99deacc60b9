/*
 * Plays the gem bank in a running game: how completed orders fill it, and how buying it pays out
 * and empties it. Each scenario runs inside Run.Play, reaches the main page and sets the bank's
 * amount through TrialGifts before acting. The purchase tests go through Open and then answer the
 * store's dialog. Since the bank lives in static managers and in storage, the undelivered case
 * calls Restart between plays to see what outlives a session.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Shop;

namespace Lumora.Tests;

public class PiggyBankTests : PlayedGameTest
{
    private static int Saved => Storage.LoadData<PiggyBankManager.PiggyBankData>(PiggyBankManager.Instance.RelativeFilePath)!.CurrentProgress;

    /// <summary>
    /// With 45 held and a gain of 10, the bank reaches 55, passes mark 0 at 50 and aims for 100
    /// next. Landing exactly on a mark counts, as 90 + 10 = 100 shows. The last mark is the cap: 45
    /// + 20 stops at 60, and a full bank still reports 60&gt;60. An amount already above the cap,
    /// 300 over 50, is not cut down. Without marks nothing is gained or reported.
    /// </summary>
    [TestCase(10, new[] { 50, 100, 200 }, 45, "45>55 at 45, mark 0", 55, 100)]
    [TestCase(10, new[] { 50, 100, 200 }, 90, "90>100 at 90, mark 1", 100, 200)]
    [TestCase(20, new[] { 50, 60 }, 45, "45>60 at 45, mark 0", 60, 60)]
    [TestCase(20, new[] { 50, 60 }, 60, "60>60 at 60", 60, 60)]
    [TestCase(20, new[] { 50 }, 300, "300>300 at 300", 300, 50)]
    [TestCase(20, new int[0], 5, "", 5, 0)]
    public void AnOrderFillsTheBankUpToItsTop(int gain, int[] marks, int before, string reports, int after, int goal) => Run.Play(async () =>
    {
        await Reach<MainPage>();
        Json.Overwrite(PiggyBankManager.Config, $$"""{ "_resourcePerTask": {{gain}}, "_thresholdsData": [{{string.Join(',', marks.Select(static m => $$"""{ "_gameResource": [{{m}}, "Gems"] }"""))}}] }""");
        List<string> heard = [];
        // The number after "at" is read inside the handler, so the expected texts require the
        // event to come before CurrentProgress changes.
        PiggyBankManager.AmountUpdated += (from, to) => heard.Add($"{from}>{to} at {PiggyBankManager.CurrentProgress}");
        PiggyBankManager.ThresholdReached += index => heard.Add($"mark {index}");
        // Handlers are already listening, yet the expected text has no entry for this order or for
        // the filling; only the second order is reported.
        TrialGifts.CompleteOrder();
        TrialGifts.FillBank(before);
        TrialGifts.CompleteOrder();

        Assert.That(string.Join(", ", heard), Is.EqualTo(reports));
        Assert.That((PiggyBankManager.CurrentProgress, PiggyBankManager.GetNextClosestResourceAmount()), Is.EqualTo((after, goal)));
        Assert.That(PiggyBankManager.IsUnlocked, Is.EqualTo(marks.Length > 0));
    });

    [Test]
    public void OnlyOrdersOfTheMainBoardCount() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        var picnic = BoardDataTest.EventBoard();
        GameService.SetCurrentGameContainer(picnic.Id);
        TrialGifts.FillBank(7);
        // The event board is the current one for both orders, yet this one must leave the 7
        // untouched.
        picnic.TaskGenerationSystem.DataManager.CompleteTask(new());
        Assert.That(PiggyBankManager.CurrentProgress, Is.EqualTo(7));
        TrialGifts.CompleteOrder();
        Assert.That(PiggyBankManager.CurrentProgress, Is.EqualTo(7 + PiggyBankManager.Config.ResourcePerTask));
    });

    [Test]
    public void ItCostsWhatItsMarkSaysAndPaysAllThatItHolds() => Run.Play(async () =>
    {
        var restarts = 0;
        PiggyBankManager.EventRestarted += () => restarts++;
        await Open(260);
        await Popup.CloseAllAsync();
        var popup = await Open(260);
        Assert.That(popup.AllBelow<PiggyBankThresholdView>().Select(static marker => marker.Scale.X), Is.EqualTo([1.32f, 1.32f, 1, 1]));

        await Player.Tap("$1.99");
        await TrialStore.Cancel(Player);
        await TrialShop.Settle();
        Assert.That((PlayerDataManager.Gems, PiggyBankManager.CurrentProgress), Is.EqualTo((0, 260)));

        await Player.Tap("$1.99");
        await TrialStore.Buy(Player);
        await Wait.NextFrame(Game.Running);
        // Saved reads the stored file rather than memory, so gems and emptied bank must both be
        // settled before the animation ends; the restart notice waits until the popup has gone.
        Assert.That((PlayerDataManager.Gems, Saved, restarts), Is.EqualTo((260, 0, 0)), "during the flight");
        await Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);
        Assert.That((MainTopBar.GemsBar.Value, MainTopBar.GemsBar.Object.Layer, restarts), Is.EqualTo((260, LayerHelper.Page, 1)));
    });

    [Test]
    public void BelowTheFirstMarkTheButtonLeadsToTheBoard() => Run.Play(async () =>
    {
        await Open(99);
        await Player.Tap("Buy");
        await Reach<MergePage>();
        await Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);
    });

    [Test]
    public void AnUndeliveredBankIsEmptiedOnceAndItsLetterBringsAll()
    {
        Run.Play(async () =>
        {
            await Open(260);
            DebugVariables.NextPurchase = PurchaseTrouble.Undelivered;
            await Player.Tap("Buy");
            await TrialStore.Buy(Player);
            await TrialShop.Settle();
        });
        for (var launch = 0; launch < 2; launch++)
        {
            Restart();
            Run.Play(static () => Wait.Until(static () => StartupManager.IsInitedOnce, Game.Running));
            // On the first launch the bank is 0. The order below adds 1, and the second launch
            // must still find that 1, which a repeated emptying would wipe out. The uncollected
            // letter offers the full 260 both times.
            Assert.That((PiggyBankManager.CurrentProgress, new DeferredProductsAction().WriteLetter().CurrencyRewards.Single().Amount), Is.EqualTo((launch, 260)));
            TrialGifts.CompleteOrder();
        }
    }

    private static async Task<PiggyBankPopup> Open(int amount)
    {
        await Reach<MainPage>();
        TrialGifts.FillBank(amount);
        BasePopup.Open<PiggyBankPopup>(new PurchaseViewParam());
        return await TrialGifts.Opened<PiggyBankPopup>();
    }
}
