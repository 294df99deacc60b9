using Lumora.Data;
using Lumora.Events;

namespace Lumora.Meta;

/// <summary>Sets up the reminders that appear on the desktop while the game is minimised.</summary>
public static class NotificationManager
{
    private const string LargeIcon = "Meta/Reminders/large_icon";

    /// <summary>Registers all reminders. Called once in a run of the game, before the main page opens.</summary>
    public static void Init()
    {
        Notifications.Init(Resources.Load<Sprite>(LargeIcon), new NotificationsController());
        Notifications.CancelAll();
        Notifications.ClearShowingNotifications();
        Notifications.Enabled = SettingsDataManager.Notifications;
        SettingsDataManager.NotificationChanged += static isOn => Notifications.Enabled = isOn;

        Notifications.Register(new EnergyRecoveredNotification());
        Notifications.Register(new ParentRecoveredNotification());
        Notifications.Register(new LootBoxOpenedNotification());
        Notifications.Register(new DailyTaskStartedNotification());
        Notifications.Register(new DailyTaskEndingNotification());
        Notifications.Register(new DailyRewardAvailableNotification());
        Notifications.Register(new RandomByDay1Notification());
        Notifications.Register(new RandomByDay3Notification());
        Notifications.Register(new RandomByDay7Notification());
        foreach (var notification in LiveEvent.All.SelectMany(static known => known.Notifications))
            Notifications.Register(notification);
    }
}
