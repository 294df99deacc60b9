namespace Lumora;

/// <summary>A badge counter that is the sum of several others.</summary>
public sealed class ItemNotificationSet(params BaseItemNotification[] notifications) : BaseItemNotification
{
    protected override void Subscribe()
    {
        foreach (var member in notifications)
            member.ValueChanged += Recalculate;
    }

    protected override void Recalculate() => Amount = notifications.Sum(static member => member.Amount);
}
