namespace Lumora;

/// <summary>A counter that adds up others.</summary>
public sealed class ItemNotificationSet(params BaseItemNotification[] notifications) : BaseItemNotification
{
    protected override void Subscribe()
    {
        foreach (var member in notifications)
            member.ValueChanged += Recalculate;
    }

    protected override void Recalculate() => Amount = notifications.Sum(static member => member.Amount);
}
