/*
 * Fills the bar to the bank's share of its capacity and sets a pooled marker for each configured
 * price, placed along the fill's width by the same ShareOf that sets the bar's value.
 */
namespace Lumora.Shop;

/// <summary>The bar in the popup, which shows all that the bank can hold and a marker for each price.</summary>
public sealed class PiggyBankProgressBar : ProgressBar
{
    [Stored] private Transform _thresholdsContainer = null!;

    private readonly List<PiggyBankThresholdView> _thresholdViews = [];

    /// <summary>
    /// With a maximum of 200, an amount of 50 gives 0.25 and 300 is clamped to 1. The inner Max
    /// keeps a maximum of 0 from dividing by zero.
    /// </summary>
    public static float ShareOf(int amount) => Math.Clamp(amount / (float)Math.Max(1, PiggyBankManager.MaxResourceAmount), 0, 1);

    public async Task Init()
    {
        Dispose();
        var alive = Alive;
        SetValue(0, animated: false);
        Value = ShareOf(PiggyBankManager.CurrentProgress);
        foreach (var amount in PiggyBankManager.Config.Amounts.ToArray())
        {
            var marker = await AddressableRecycler.Get<PiggyBankThresholdView>(nameof(PiggyBankThresholdView));
            // The wait can outlast the token taken above. A marker that arrives after that goes
            // back to the recycler and never enters the list.
            if (marker == null || alive.IsCancellationRequested)
            {
                AddressableRecycler.Release(marker);
                return;
            }
            _thresholdsContainer.Hold(marker);
            marker.LocalPosition = Vector3.Zero;
            marker.Init(amount, -FillWidth / 2, FillWidth / 2);
            _thresholdViews.Add(marker);
        }
    }

    public void Dispose()
    {
        _thresholdViews.ForEach(AddressableRecycler.Release);
        _thresholdViews.Clear();
    }
}
