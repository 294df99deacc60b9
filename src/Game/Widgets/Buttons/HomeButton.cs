namespace Lumora;

/// <summary>Leads from a page to the main page. Its badge says how much waits there.</summary>
public sealed class HomeButton : AnimatedUiButton
{
    [Stored] private ItemNotificationView _notificationView = null!;

    public ItemNotificationView NotificationView => _notificationView;

    /// <summary>Connects the badge to a counter. The page calls it when it starts to open.</summary>
    public void SubscribeNotifications(BaseItemNotification notification) => _notificationView.Follow(notification);
    /// <summary>Disconnects the badge. The page calls it when it starts to close.</summary>
    public void UnsubscribeNotifications() => _notificationView.StopFollowing();
}
