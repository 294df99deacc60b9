/*
 * Checks what is remembered of past purchases: the history by day, the running totals, sums over a
 * time span and goods that wait for delivery. Buy moves the clock and makes a real purchase
 * through the store's dialog, while Restart shows what was saved.
 */
using Lumora.Scenes;
using Lumora.Shop;

namespace Lumora.Tests;

public class PurchaseHistoryTests : GameTest
{
    private void Buy(float price, double daysLater)
    {
        if (CameraManager.Cameras.Count == 0)
            Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        PurchaseDataManager.Init();
        Clock.SetUtcNow(Clock.UtcNow.AddDays(daysLater));
        // Purchase ends only when its dialog is answered, so both tasks must run together;
        // awaiting them in turn would hang.
        Run.Play(() => Task.WhenAll(PurchaseManager.Purchase(new BundleProduct("thing", default, price, "Thing", "", [], [], []), new()), TrialStore.Buy(new())));
    }

    [Test]
    public void ThirtyDaysAreKeptAndEachPurchaseBeyondThemDropsTheEarliest()
    {
        var start = Clock.Now.Date;
        for (var day = 1; day <= 31; day++)
            Buy(1, daysLater: 1);
        Assert.That((PurchaseDataManager.PurchaseHistory.Count, PurchaseDataManager.PurchaseHistory.Keys.Min()), Is.EqualTo((30, start.AddDays(2))));

        Restart();
        Buy(2, daysLater: 0);
        // A second purchase on day 31 adds no new day but still drops the earliest, so 30 becomes
        // 29. The totals ignore this window: 31 + 1 purchases and 31 + 2 spent.
        Assert.That((PurchaseDataManager.PurchaseHistory.Count, PurchaseDataManager.PurchaseHistory[start.AddDays(31)]), Is.EqualTo((29, 2)));
        Assert.That((PurchaseDataManager.PurchasesCount, PurchaseDataManager.SpendingsAmount), Is.EqualTo((32, 33)));
    }

    [Test]
    public void ASumOverASpanStopsAtTheFirstOlderPurchase()
    {
        Buy(1, daysLater: 0);
        Buy(2, daysLater: -10);
        Buy(4, daysLater: 9);
        Buy(8, daysLater: 1);
        var toTheThird = Clock.Now - PurchaseDataManager.Instance.Data.PurchaseInfos[2].DateTime;
        // The sum walks back from the newest entry: 8, then 4 from a day ago, the bound itself
        // included. The 2 is ten days old and ends a five-day walk at 12, although the 1 stored
        // before it is recent.
        Assert.That(new[] { toTheThird - TimeSpan.FromSeconds(1), toTheThird, TimeSpan.FromDays(5), TimeSpan.MaxValue }.Select(PurchaseDataManager.GetExpenses), Is.EqualTo([8, 12, 12, 15]));
    }

    [Test]
    public void WaitingGoodsComeBackNewestFirstAndTheirEmptiedListStays()
    {
        PurchaseDataManager.AddDeferredProduct("id", new() { InternalId = "older" });
        PurchaseDataManager.AddDeferredProduct("id", new() { InternalId = "newer" });
        Restart();
        // ToList runs the removals once, here; a lazy query would remove again at each
        // enumeration.
        Assert.That(Enumerable.Range(0, 3).Select(_ => PurchaseDataManager.RemoveDeferredProduct("id")?.InternalId).ToList(), Is.EqualTo(["newer", "older", null]));
        Restart();
        Assert.That(PurchaseDataManager.Instance.Data.DeferredProducts["id"], Is.Empty);
    }
}
