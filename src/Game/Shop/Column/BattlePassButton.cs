/*
 * Shows the season's countdown and reward count, and opens the season's popup on a click. SetData
 * connects the button to the timer and the count, and OnReleased disconnects both. Destruction
 * does the same, because the static event would otherwise keep calling a destroyed button.
 */
using Lumora.Meta;

namespace Lumora.Shop;

/// <summary>The Lantern Club's button on the main page, with the season's time and the number of rewards to collect.</summary>
public sealed class BattlePassButton : OfferButton
{
    [Stored] private Text _timerText = null!;
    [Stored] private ItemNotificationCounterView _notificationView = null!;

    private readonly CountdownLabel _countdown = new();

    public override void SetData(Product? product)
    {
        // Released first, so that a second call does not add the handler twice.
        OnReleased();
        _countdown.Follow(BattlePassDataManager.Timer, _timerText);
        BattlePassDataManager.NotificationValueChanged += OnNotificationValueChanged;
        // The event reports only later changes, so the present count is set here.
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
