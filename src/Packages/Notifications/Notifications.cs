using Engine;

namespace Velmoran;

/// <summary>
/// Tells the player something while the game is out of sight. Each pause plans the notifications anew, and each return removes all of them, both
/// those that wait and those on show.
/// </summary>
public static class Notifications
{
    private static readonly NotificationManager Manager = new();
    private static readonly OrderedDictionary<Type, INotificationScheduler> Schedulers = [];
    /// <summary>The device's number of each notification, by the id that its scheduler gave.</summary>
    private static readonly Dictionary<string, int> RegisteredNotifications = [];
    private static AndroidLocalNotifications? _notificationsProvider;
    private static INotificationsController? _customController;

    /// <summary>Whether a pause plans any notifications.</summary>
    public static bool Enabled { get; set; } = true;

    /// <param name="largeIcon">The picture beside each notification.</param>
    /// <param name="customController">Decides for all schedulers. Without one, each scheduler registers its own notifications.</param>
    public static void Init(Sprite? largeIcon = null, INotificationsController? customController = null)
    {
        MainThreadHelper.ApplicationPauseStatusChanged -= OnApplicationPauseStatusChanged;
        _notificationsProvider = new(largeIcon);
        _customController = customController;
        MainThreadHelper.ApplicationPauseStatusChanged += OnApplicationPauseStatusChanged;
    }

    public static void Register<T>(T source) where T : INotificationScheduler
    {
        var kind = source.GetType();
        if (Schedulers.ContainsKey(kind))
            Log.Warning($"{kind.Name} notifications already scheduled. Scheduler will be overwritten");
        Schedulers[kind] = source;
    }

    public static void Unregister<T>() where T : INotificationScheduler => Schedulers.Remove(typeof(T));

    public static void CancelAll()
    {
        _notificationsProvider?.CancelAllPendingNotifications();
        RegisteredNotifications.Clear();
    }

    public static void ClearShowingNotifications() => _notificationsProvider?.ClearShowingNotifications();

    /// <summary>Registers with the given manager what a pause at this moment would plan.</summary>
    public static void Plan(INotificationsManager manager)
    {
        if (_customController is not null)
            _customController.Execute([.. Schedulers.Values], manager);
        else
            foreach (var scheduler in Schedulers.Values)
                scheduler.Execute(manager);
    }

    private static void OnApplicationPauseStatusChanged(bool isPaused)
    {
        if (!isPaused)
        {
            CancelAll();
            ClearShowingNotifications();
        }
        else if (Enabled)
            Plan(Manager);
    }

    private sealed class NotificationManager : INotificationsManager
    {
        public void Register(string id, string title, string message, DateTime fireTime) =>
            Replace(id, provider => provider.SendNotification(title, message, fireTime));

        public void RegisterRepeated(string id, string title, string message, TimeSpan interval) =>
            Replace(id, provider => provider.SendRepeatedNotification(title, message, interval));

        private static void Replace(string id, Func<AndroidLocalNotifications, int> send)
        {
            if (RegisteredNotifications.TryGetValue(id, out var earlier))
                _notificationsProvider!.CancelPendingNotification(earlier);
            RegisteredNotifications[id] = send(_notificationsProvider!);
        }
    }
}
