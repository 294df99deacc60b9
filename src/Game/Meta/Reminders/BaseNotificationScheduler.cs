namespace Lumora.Meta;

/// <summary>One kind of reminder: what it says, and when it would like to come.</summary>
public abstract class BaseNotificationScheduler : INotificationScheduler
{
    /// <summary>Nothing to remind of.</summary>
    protected static readonly DateTime Never = DateTime.MinValue;

    public abstract string Id { get; }
    public abstract int Priority { get; }
    public abstract string Title { get; }
    public abstract string Message { get; }

    /// <summary>It has words to say.</summary>
    public virtual bool IsConfigured => true;
    /// <summary>From then on it would no longer be true.</summary>
    public virtual DateTime EndTime => DateTime.MaxValue;
    /// <summary>Rather comes too early than not at all: what ends in the night is told in the evening.</summary>
    public virtual bool AnnouncesEnd => false;

    /// <param name="now">Local time, as is the answer. One that is not after it means no reminder.</param>
    public abstract DateTime GetExecutionTime(DateTime now);

    /// <summary>Nothing: <see cref="NotificationsController"/> plans for all together.</summary>
    public void Execute(INotificationsManager manager) { }
}

/// <summary>One whose words stand in <see cref="NotificationsConfig"/>.</summary>
public abstract class WordedNotification : BaseNotificationScheduler
{
    protected abstract NotificationData? Data { get; }

    public override int Priority => Data!.Priority;
    public override string Title => Data!.Title;
    public override string Message => Data!.Message;
    public override bool IsConfigured => Data is not null;
}
