using Lumora.Meta;

namespace Lumora.Shop;

/// <summary>The Lantern Club in the main page's column: the season's time, and how much waits to be taken.</summary>
public sealed class BattlePassButton : OfferButton
{
    [Stored] private Text _timerText = null!;
    [Stored] private ItemNotificationCounterView _notificationView = null!;

    private readonly CountdownLabel _countdown = new();

    public override void SetData(Product? product)
    {
        OnReleased();
        _countdown.Follow(BattlePassDataManager.Timer, _timerText);
        BattlePassDataManager.NotificationValueChanged += OnNotificationValueChanged;
        _notificationView.SetValue(BattlePassDataManager.GetNotificationsCount());
    }

    public override void OnReleased()
    {
        _countdown.Leave();
        BattlePassDataManager.NotificationValueChanged -= OnNotificationValueChanged;
    }

    protected override void OnClickPerformed() => BasePopup.Open<BattlePassPopup>();
    protected override void OnDestroy() => OnReleased();

    private void OnNotificationValueChanged(int value) => _notificationView.DoSetValue(value).Forget();
}
