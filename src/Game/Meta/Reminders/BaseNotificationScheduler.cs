namespace Lumora.Meta;

/// <summary>One kind of reminder: its texts, and the time at which it would best come.</summary>
public abstract class BaseNotificationScheduler : INotificationScheduler
{
    /// <summary>The time that stands for "nothing to remind of".</summary>
    protected static readonly DateTime Never = DateTime.MinValue;

    public abstract string Id { get; }
    public abstract int Priority { get; }
    public abstract string Title { get; }
    public abstract string Message { get; }

    /// <summary>Whether the settings have texts for the reminder.</summary>
    public virtual bool IsConfigured => true;
    /// <summary>The local time from which the reminder would no longer be true.</summary>
    public virtual DateTime EndTime => DateTime.MaxValue;
    /// <summary>Whether the reminder rather comes too early than not at all: an end in the night is then announced in the evening.</summary>
    public virtual bool AnnouncesEnd => false;

    /// <param name="now">The local time. The result is local too, and one that is not later means that there is no reminder.</param>
    public abstract DateTime GetExecutionTime(DateTime now);

    /// <summary>Does nothing, because <see cref="NotificationsController"/> plans all reminders together.</summary>
    public void Execute(INotificationsManager manager) { }
}

/// <summary>A reminder whose texts stand in <see cref="NotificationsConfig"/>.</summary>
public abstract class WordedNotification : BaseNotificationScheduler
{
    protected abstract NotificationData? Data { get; }

    public override int Priority => Data!.Priority;
    public override string Title => Data!.Title;
    public override string Message => Data!.Message;
    public override bool IsConfigured => Data is not null;
}
