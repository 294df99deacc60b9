namespace Lumora.Shop;

/// <summary>The piggy bank's button, with a bar that fills up to the next threshold. It stands on the main page and, for a moment, over the
/// board.</summary>
public sealed class PiggyBankButton : OfferButton
{
    [Stored] private Merge.PiggyBankProgressBar _progressBar = null!;

    /// <summary>The time for which the bar counts up, in seconds.</summary>
    public float Duration => _progressBar.Duration;

    public override void SetData(Product? product)
    {
        OnReleased();
        PiggyBankManager.AmountUpdated += OnResourceAmountUpdated;
        PiggyBankManager.EventRestarted += Fill;
        PiggyBankManager.ThresholdReached += OnThresholdReached;
        Fill();
    }

    public override void OnReleased()
    {
        PiggyBankManager.AmountUpdated -= OnResourceAmountUpdated;
        PiggyBankManager.EventRestarted -= Fill;
        PiggyBankManager.ThresholdReached -= OnThresholdReached;
    }

    public void OnResourceAmountUpdated(int beforeValue, int value)
    {
        _progressBar.SetValue(beforeValue, animated: false);
        _progressBar.SetValue(value, animated: true);
    }

    protected override void OnClickPerformed() => BasePopup.Open<PiggyBankPopup>(new PurchaseViewParam { IsUserCaused = true });
    protected override void OnDestroy() => OnReleased();

    private void OnThresholdReached(int index) => Fill();
    private void Fill() => _progressBar.Init(PiggyBankManager.CurrentProgress, PiggyBankManager.GetNextClosestResourceAmount());
}
