namespace Velmoran;

/// <summary>Takes notifications under the schedulers' own ids. A second one with the same id replaces the first.</summary>
public interface INotificationsManager
{
    /// <param name="fireTime">Local time.</param>
    void Register(string id, string title, string message, DateTime fireTime);
    /// <summary>The first one comes after one interval.</summary>
    void RegisterRepeated(string id, string title, string message, TimeSpan interval);
}

/// <summary>Knows what there is to tell, and when.</summary>
public interface INotificationScheduler
{
    void Execute(INotificationsManager manager);
}

/// <summary>Decides for all schedulers together what is told.</summary>
public interface INotificationsController
{
    void Execute(IReadOnlyList<INotificationScheduler> schedulers, INotificationsManager manager);
}
