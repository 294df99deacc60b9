using System.Globalization;
using Engine;

namespace Velmoran;

/// <summary>
/// Hands notifications to the device, and notes their ids in the preferences. Where the system keeps notifications beyond the end of the program, the
/// next run can still cancel them.
/// </summary>
public sealed class AndroidLocalNotifications
{
    public const string NotificationsKey = "Notifications";

    private readonly HashSet<int> _notificationIds;
    private readonly Sprite? _largeIcon;

    public AndroidLocalNotifications(Sprite? largeIcon)
    {
        _largeIcon = largeIcon;
        _notificationIds = [.. ReadNotifications()];
    }

    /// <param name="fireTime">The local time at which the notification is shown.</param>
    public int SendNotification(string title, string text, DateTime fireTime) => Send(new(title, text, fireTime));
    public int SendRepeatedNotification(string title, string text, TimeSpan repeatInterval) =>
        Send(new(title, text, Clock.Now + repeatInterval) { RepeatEvery = repeatInterval });

    public void ClearShowingNotifications() => Device.Notifications.RemoveShown();
    public void CancelPendingNotification(int id) => Device.Notifications.Cancel(id);

    public void CancelAllPendingNotifications()
    {
        Device.Notifications.CancelAll();
        foreach (var id in _notificationIds)
            Device.Notifications.Cancel(id);
        _notificationIds.Clear();
        WriteNotifications();
    }

    private static IEnumerable<int> ReadNotifications()
    {
        foreach (var id in Preferences.GetText(NotificationsKey).Split(','))
            if (int.TryParse(id, CultureInfo.InvariantCulture, out var known))
                yield return known;
    }

    private int Send(LocalNotification notification)
    {
        var id = Device.Notifications.Schedule(notification with { Picture = _largeIcon });
        _notificationIds.Add(id);
        WriteNotifications();
        return id;
    }

    private void WriteNotifications() =>
        Preferences.SetText(NotificationsKey, string.Concat(_notificationIds.Select(static id => string.Create(CultureInfo.InvariantCulture, $"{id},"))));
}
