namespace Lumora;

/// <summary>Leads home from a page. Its badge says how much waits there.</summary>
public sealed class HomeButton : AnimatedUiButton
{
    [Stored] private ItemNotificationView _notificationView = null!;

    public ItemNotificationView NotificationView => _notificationView;

    /// <summary>When its page starts to open.</summary>
    public void SubscribeNotifications(BaseItemNotification notification) => _notificationView.Follow(notification);
    /// <summary>When its page starts to close.</summary>
    public void UnsubscribeNotifications() => _notificationView.StopFollowing();
}
