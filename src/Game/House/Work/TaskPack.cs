/*
 * Groups a room part's tasks so that they are set up, counted and shown together. Init must run
 * first, as it supplies the room and the pack's position and hands the pack to its tasks. ShowPins
 * then picks the available tasks, registers discounts among them, and shows their pins at the same
 * time.
 */
namespace Lumora.House;

/// <summary>The tasks of one part of a loaded room.</summary>
public sealed class TaskPack(int roomPart, IReadOnlyList<RoomTask> tasks)
{
    public static event Action<TaskPack>? PinsShowed;

    public Room Room { get; private set; }
    public int Index { get; private set; }
    public int TotalPacks { get; private set; }
    public int RoomPart => roomPart;
    public IReadOnlyList<RoomTask> Tasks => tasks;

    /// <summary>
    /// Before Init this is false, since 0 + 1 is not 0. With three packs, index 2 is the last.
    /// </summary>
    public bool IsLast => Index + 1 == TotalPacks;
    /// <summary>
    /// A pack without tasks counts as completed.
    /// </summary>
    public bool IsCompleted => tasks.All(static task => task.IsCompleted);
    public int CompletedCount => tasks.Count(static task => task.IsCompleted);

    public void Init(RoomView roomView, Room room, int index, int totalPacks)
    {
        (Room, Index, TotalPacks) = (room, index, totalPacks);
        foreach (var task in tasks)
            task.Init(roomView, room, roomPart, this);
    }

    public RoomTask? GetTask(string id) => tasks.FirstOrDefault(task => task.Id == id);
    public List<RoomTask> GetAvailablePins() => [.. tasks.Where(static task => task.IsAvailablePin)];

    public async Task ShowPins()
    {
        var available = GetAvailablePins();
        CheckDiscount(available);
        await Task.WhenAll(available.Select(static task => task.ShowPin()));
        // Reached only once all pins have been shown. If one fails, the await throws and nothing
        // is raised.
        PinsShowed.Raise(this);
    }

    public Task HidePins() => Task.WhenAll(tasks.Select(static task => task.HidePin()));

    /// <summary>
    /// Gives the discount offers that the day has left to some of these tasks. It is called before the pins are shown, so that a price tag appears
    /// with its pin.
    /// </summary>
    private static void CheckDiscount(List<RoomTask> tasks)
    {
        if (!DiscountManager.IsFeatureEnabled)
            return;
        if (DiscountManager.IsCleanupDiscountAvailable)
        {
            var pins = tasks.ConvertAll(static task => task.Pin);
            // Contacts are computed against all available pins, not just cleanup ones, and a pin
            // without a valid anchor drops out.
            var places = tasks.FindAll(static task => task is BaseCleanupTask && task.IsEnoughWithDiscount(DiscountManager.CleanupDiscount))
                .ConvertAll(task => task.Pin.GetContactInfo(pins)).FindAll(static place => place.ValidAnchors.Count > 0);
            if (places.Random()?.Owner.Id is { } id)
                DiscountManager.RegisterCleanup(id);
        }
        if (DiscountManager.IsDecorDiscountAvailable && tasks.OfType<BaseDecorationTask>().Where(static task => task.IsEnoughWithDiscount(DiscountManager.DecorDiscount)).ToArray().Random() is { } choice)
            DiscountManager.RegisterDecor(choice);
    }
}
