/*
 * Plays one animation for its active state and exposes the notification view, which the panel ties
 * to a source of notifications.
 */
namespace Lumora.Heroine;

public sealed class SkinTabButton : NiceUiButton
{
    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private ItemNotificationView _notificationView = null!;

    public ItemNotificationView NotificationView => _notificationView;

    public void SetActive(bool isActive, bool animated) => _animation.Switch(isActive, animated);
}
