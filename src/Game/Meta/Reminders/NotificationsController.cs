using Lumora.Data;

namespace Lumora.Meta;

/// <summary>
/// Moves every reminder into the hours in which the player wants to hear of the game. The first comes some time after they have left, and of those
/// that fall together one is chosen.
/// </summary>
public sealed class NotificationsController : INotificationsController
{
    public void Execute(IReadOnlyList<INotificationScheduler> schedulers, INotificationsManager manager)
    {
        if (DeliveryHours.Read(ConstantsConfig.NotificationsSettings) is not { } hours)
            return;
        // All reminders use one reading of the time. With separate ones, two that fall together could differ by a tick, and both would come.
        var now = Clock.Now;
        var slots = new OrderedDictionary<DateTime, List<BaseNotificationScheduler>>();
        foreach (var scheduler in schedulers.OfType<BaseNotificationScheduler>())
        {
            if (!scheduler.IsConfigured)
            {
                Log.Warning($"[Reminders] {scheduler.Id} has no words in {nameof(NotificationsConfig)}, and is left out");
                continue;
            }
            var time = hours.GetDeliveryTime(scheduler.GetExecutionTime(now), now, scheduler.AnnouncesEnd ? scheduler.EndTime : DateTime.MaxValue);
            if (time <= now || time >= scheduler.EndTime)
                continue;
            if (!slots.TryGetValue(time, out var slot))
                slots.Add(time, slot = []);
            slot.Add(scheduler);
        }
        foreach (var (time, slot) in slots)
            if (GetNotificationWithMaxPriority(slot) is { } chosen)
                manager.Register(chosen.Id, chosen.Title, chosen.Message, time);
    }

    /// <summary>One of the reminders with the highest priority, or null when none has it any more: some change their texts at each look.</summary>
    public static BaseNotificationScheduler? GetNotificationWithMaxPriority(List<BaseNotificationScheduler> list)
    {
        if (list is [var only])
            return only;
        var highest = list.Max(static scheduler => scheduler.Priority);
        return list.Where(scheduler => scheduler.Priority == highest).Random();
    }
}
