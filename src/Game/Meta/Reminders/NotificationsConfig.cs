/*
 * Holds the texts of the reminders in one asset, which the reminder classes read through static
 * members. Most reminders have a single entry, while those for days 1, 3 and 7 choose from a list
 * narrowed to the texts that suit the player.
 */
namespace Lumora.Meta;

/// <summary>The texts of the reminders.</summary>
public sealed class NotificationsConfig : SingletonConfigAsset<NotificationsConfig>
{
    /// <summary>
    /// An entry left null makes IsConfigured false, and the reminder is left out with a warning.
    /// </summary>
    [Stored] private NotificationData? _parentRestored, _dailyTaskStarted, _dailyTaskEnding, _dailyRewardAvailable, _energyRestored, _lootBoxUnlocked;
    [Stored] private List<NotificationData> _day1 = [], _day3 = [], _day7 = [];

    public static NotificationData? ParentRestored => Instance._parentRestored;
    public static NotificationData? DailyTaskStarted => Instance._dailyTaskStarted;
    public static NotificationData? DailyTaskEnding => Instance._dailyTaskEnding;
    public static NotificationData? DailyRewardAvailable => Instance._dailyRewardAvailable;
    public static NotificationData? EnergyRestored => Instance._energyRestored;
    public static NotificationData? LootBoxUnlocked => Instance._lootBoxUnlocked;

    public static IEnumerable<NotificationData> GetDay1() => GetValidNotifications(Instance._day1);
    public static IEnumerable<NotificationData> GetDay3() => GetValidNotifications(Instance._day3);
    public static IEnumerable<NotificationData> GetDay7() => GetValidNotifications(Instance._day7);

    /// <summary>
    /// The filter is lazy: IsValid is asked whenever the result is enumerated. The result can be
    /// empty.
    /// </summary>
    public static IEnumerable<NotificationData> GetValidNotifications(IEnumerable<NotificationData> notifications) => notifications.Where(static data => data.IsValid);
}
