using Lumora.Data;

namespace Lumora.Meta;

/// <summary>
/// Moves every reminder into the hours in which the player wants to hear of the game, and apart from the others: the first comes some time
/// after she has left, and of those that fall together one is chosen.
/// </summary>
public sealed class NotificationsController : INotificationsController
{
    public void Execute(IReadOnlyList<INotificationScheduler> schedulers, INotificationsManager manager)
    {
        if (DeliveryHours.Read(ConstantsConfig.NotificationsSettings) is not { } hours)
            return;
        // One reading for all: a tick between two of them, and both would come.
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

    /// <summary>None when all have changed their minds: the calls to come back choose new words at each look.</summary>
    public static BaseNotificationScheduler? GetNotificationWithMaxPriority(List<BaseNotificationScheduler> list)
    {
        if (list is [var only])
            return only;
        var highest = list.Max(static scheduler => scheduler.Priority);
        return list.Where(scheduler => scheduler.Priority == highest).Random();
    }
}
