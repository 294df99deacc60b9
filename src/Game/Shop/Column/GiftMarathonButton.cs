/*
 * Shows the time left in the gift marathon, following the manager's static tick from SetData until
 * release or destruction, and opens its popup on a click.
 */
namespace Lumora.Shop;

public sealed class GiftMarathonButton : OfferButton
{
    [Stored] private Text _timerText = null!;

    private ShownTime _shownTime;

    public override void SetData(Product? product)
    {
        OnReleased();
        GiftMarathonDataManager.ResetTimerTick += ShowTime;
        // Forgets the time from an earlier use, so that it does not decide whether the text is
        // written now.
        _shownTime = default;
        ShowTime(GiftMarathonDataManager.TimeLeft);
    }

    public override void OnReleased() => GiftMarathonDataManager.ResetTimerTick -= ShowTime;

    protected override void OnClickPerformed() => BasePopup.Open<GiftMarathonPopup>(new PurchaseViewParam { IsUserCaused = true });
    protected override void OnDestroy() => OnReleased();

    private void ShowTime(TimeSpan left)
    {
        if (_shownTime.Changes(left))
            _timerText.Value = left.ToTimerText();
    }
}
