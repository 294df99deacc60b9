namespace Velmoran;

/// <summary>Takes notifications under the ids of their schedulers. A second one with the same id replaces the first.</summary>
public interface INotificationsManager
{
    /// <param name="fireTime">The local time at which the notification is shown.</param>
    void Register(string id, string title, string message, DateTime fireTime);
    /// <summary>Registers a notification that comes again and again, for the first time after one interval.</summary>
    void RegisterRepeated(string id, string title, string message, TimeSpan interval);
}

/// <summary>Plans the notifications of one feature.</summary>
public interface INotificationScheduler
{
    void Execute(INotificationsManager manager);
}

/// <summary>Decides for all schedulers together which notifications are planned.</summary>
public interface INotificationsController
{
    void Execute(IReadOnlyList<INotificationScheduler> schedulers, INotificationsManager manager);
}
