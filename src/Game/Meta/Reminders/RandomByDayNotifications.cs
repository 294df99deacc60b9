namespace Lumora.Meta;

/// <summary>Asks the player to come back after some days. Each reading of the title chooses a text, and the message follows the last one.</summary>
public abstract class RandomByDayNotification(int days) : WordedNotification
{
    private NotificationData? _data;

    public override string Id => $"Day{days}";
    public override string Message => (_data ?? Data)!.Message;
    protected override NotificationData? Data => _data = Choices.Random();
    protected abstract IEnumerable<NotificationData> Choices { get; }

    // The days count from the moment at which the game was minimised. Otherwise the reminder would move on whenever the machine wakes up, and never
    // come.
    public override DateTime GetExecutionTime(DateTime now) => (Application.MinimisedAt is { } left ? LocalTime.FromUtc(left) : now).AddDays(days);
}

public sealed class RandomByDay1Notification() : RandomByDayNotification(1)
{
    protected override IEnumerable<NotificationData> Choices => NotificationsConfig.GetDay1();
}

public sealed class RandomByDay3Notification() : RandomByDayNotification(3)
{
    protected override IEnumerable<NotificationData> Choices => NotificationsConfig.GetDay3();
}

public sealed class RandomByDay7Notification() : RandomByDayNotification(7)
{
    protected override IEnumerable<NotificationData> Choices => NotificationsConfig.GetDay7();
}
