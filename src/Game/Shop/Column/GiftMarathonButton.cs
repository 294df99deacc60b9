namespace Lumora.Shop;

public sealed class GiftMarathonButton : OfferButton
{
    [Stored] private Text _timerText = null!;

    private long _shownMinutes;

    public override void SetData(Product? product)
    {
        OnReleased();
        GiftMarathonDataManager.ResetTimerTick += ShowTime;
        _shownMinutes = 0;
        ShowTime(GiftMarathonDataManager.TimeLeft);
    }

    public override void OnReleased() => GiftMarathonDataManager.ResetTimerTick -= ShowTime;

    protected override void OnClickPerformed() => BasePopup.Open<GiftMarathonPopup>(new PurchaseViewParam { IsUserCaused = true });
    protected override void OnDestroy() => OnReleased();

    private void ShowTime(TimeSpan left)
    {
        // From an hour up the text has no seconds, and a resting screen is to make no garbage.
        if (left.TotalHours >= 1 && (long)left.TotalMinutes == _shownMinutes)
            return;
        _shownMinutes = (long)left.TotalMinutes;
        _timerText.Value = left.ToTimerText();
    }
}
