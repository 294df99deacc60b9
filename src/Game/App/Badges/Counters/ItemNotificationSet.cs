namespace Lumora;

/// <summary>Adds up other counters.</summary>
public sealed class ItemNotificationSet(params BaseItemNotification[] notifications) : BaseItemNotification
{
    protected override void Subscribe()
    {
        foreach (var member in notifications)
            member.ValueChanged += Recalculate;
    }

    protected override void Recalculate() => Amount = notifications.Sum(static member => member.Amount);
}
