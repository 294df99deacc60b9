using Lumora.Meta;

namespace Lumora.Shop;

/// <summary>The Lantern Club in the main page's column: the season's time, and how much waits to be taken.</summary>
public sealed class BattlePassButton : OfferButton
{
    [Stored] private Text _timerText = null!;
    [Stored] private ItemNotificationCounterView _notificationView = null!;

    private ShownTime _shownTime;

    public override void SetData(Product? product)
    {
        OnReleased();
        BattlePassDataManager.Timer.Tick += ShowTime;
        BattlePassDataManager.NotificationValueChanged += OnNotificationValueChanged;
        _shownTime = default;
        ShowTime(BattlePassDataManager.Timer.TimeLeft);
        _notificationView.SetValue(BattlePassDataManager.GetNotificationsCount());
    }

    public override void OnReleased()
    {
        BattlePassDataManager.Timer.Tick -= ShowTime;
        BattlePassDataManager.NotificationValueChanged -= OnNotificationValueChanged;
    }

    protected override void OnClickPerformed() => BasePopup.Open<BattlePassPopup>();
    protected override void OnDestroy() => OnReleased();

    private void OnNotificationValueChanged(int value) => _notificationView.DoSetValue(value).Forget();

    private void ShowTime(TimeSpan left)
    {
        if (_shownTime.Changes(left))
            _timerText.Value = left.ToTimerText();
    }
}
