using Lumora.Data;
using Lumora.Localization;

namespace Lumora.House;

/// <summary>Says in which order the rooms of the house open, and which of them are unlocked, current or completed.</summary>
public static class RoomManager
{
    /// <summary>The room that is unlocked at all times.</summary>
    public const Room DefaultRoom = Room.Hall;

    private static List<RoomConfig>? _roomConfigs;

    public static event Action<Room>? Unlocked;
    public static event Action<Room>? RoomStarted;
    public static event Action<Room>? RoomCompleted;
    /// <summary>Raised when the next room has opened before the player's eyes and has been saved.</summary>
    public static event Action<Room>? RoomUnlocked;

    public static bool Initialized { get; private set; }
    /// <summary>The room that is being worked on, whichever is on show.</summary>
    public static Room CurrentRoom => HouseDataManager.CurrentRoom;
    public static IReadOnlyList<RoomConfig> RoomConfigs => Ordered;
    public static SerializedDictionary<Room, RoomConfig> RoomDictionary => House.RoomConfigs.Configs;

    private static List<RoomConfig> Ordered => _roomConfigs ??= [.. RoomDictionary.Values];

    public static void Init()
    {
        Reload();
        Initialized = true;
    }

    public static void Reload()
    {
        _roomConfigs = null;
        if (CurrentRoom == Room.Placeholder && Ordered is [var first, ..])
            Enter(first.Room);
        // A room whose file was lost would stay locked for ever.
        foreach (var config in Ordered.Take(CurrentRoom.NavigationIndex() + 1).Where(static config => !config.Room.IsUnlocked()))
            HouseDataManager.UnlockRoom(config.Room);
    }

    public static RoomConfig? Config(this Room room) => RoomDictionary.TryGetValue(room, out var config) ? config : null;
    public static string Name(this Room room) => TextLocalization.GetTranslations($"Home/{room}");
    public static Sprite? Icon(this Room room) => room.Config()?.NavigationIcon;
    public static BaseReward[]? Rewards(this Room room) => HouseStorage.GetRoomRewards(room);
    public static bool IsUnlocked(this Room room) => RoomDictionary.ContainsKey(room) && HouseDataManager.IsRoomUnlocked(room);
    public static bool IsCompleted(this Room room) => RoomDictionary.ContainsKey(room) && HouseDataManager.IsRoomCompleted(room);

    /// <summary>The room's rating, as a share of <see cref="RoomRatesConfig.MaxRate"/>. All pieces of furniture count alike.</summary>
    public static float Rating(this Room room) =>
        HouseStorage.GetRenovationTaskIds(room).Select(piece => ConstantsConfig.RoomRates.GetRate(HouseDataManager.GetRoomTaskResult(room, piece))).DefaultIfEmpty().Average()
        / ConstantsConfig.RoomRates.MaxRate;

    /// <summary>The room's place in the order. Throws for a room that the house lacks.</summary>
    public static int GetIndex(this Room room) => Ordered.IndexOf(RoomDictionary[room]);
    /// <summary>The room's place in the order. -1 for a room that the house lacks.</summary>
    public static int NavigationIndex(this Room room) => Ordered.FindIndex(config => config.Room == room);
    public static Room GetRoom(int index) => Ordered[index].Room;

    /// <summary>
    /// The room before this one. The first room is its own previous one. <see cref="Room.Placeholder"/> for a room that the house lacks.
    /// </summary>
    public static Room GetPreviousRoom(this Room room) => Neighbour(room, -1);
    /// <summary>The room after this one. The last room is its own next one.</summary>
    public static Room GetNextRoom(this Room room) => Neighbour(room, 1);

    /// <summary>The room after the last completed one. <see cref="Room.Placeholder"/> when none or all are completed.</summary>
    public static Room GetNextRoom()
    {
        var last = GetLastCompletedRoom();
        return last.GetNextRoom() is var next && next != last ? next : Room.Placeholder;
    }

    public static Room GetLastCompletedRoom() => Ordered.FindLast(static config => config.Room.IsCompleted())?.Room ?? Room.Placeholder;
    /// <summary>The unlocked rooms, ordered by their numbers and not as in the house.</summary>
    public static IEnumerable<Room> GetUnlockedRooms() => Enum.GetValues<Room>().Where(IsUnlocked);
    public static Room GetRandomUnlockedRoom() => GetUnlockedRooms().Random();
    public static bool IsRoomShouldBeUnlocked() => CurrentRoom.IsCompleted();

    /// <summary>
    /// The progress that the room's bar shows. Close to a reward it is shifted, so that the bar clearly ends before or past that reward. The last
    /// task takes it a little above 1.
    /// </summary>
    public static float CurrentProgress(this Room room)
    {
        if (HouseStorage.GetRoomTasksPackData(room) is not { } data)
            return 0;
        var saved = HouseDataManager.RoomProgress(room);
        string[] ids = [.. data.Packs.SelectMany(static pack => pack.Tasks.Keys)];
        if (ids.Length == 0)
            return saved;

        float count = ids.Length;
        var progress = ids.Count(id => HouseDataManager.IsRoomTaskCompleted(room, id)) / count;
        if (Array.Find(data.Rewards, reward => Math.Abs(reward.Progress - progress) <= 1.1f / count) is { } near && near.Progress != progress)
            progress += (progress < near.Progress ? -0.1f : 0.35f) / count;
        return Math.Max(progress, saved);
    }

    /// <summary>Whether something is left to clear in the room. While the current room is completed, no room is broken.</summary>
    public static bool IsBroken(this Room room) =>
        !CurrentRoom.IsCompleted() && HouseStorage.GetRoomTasksPackData(room) is { } data
        && data.Tasks.Any(static task => task.RoomTaskType != RoomTaskType.Renovation && !task.IsCompleted);

    public static void Unlock(Room room)
    {
        HouseDataManager.UnlockRoom(room);
        Unlocked.Raise(room);
    }

    public static void SetCurrent(Room room)
    {
        HouseDataManager.SetCurrentRoom(room);
        RoomStarted.Raise(room);
    }

    public static void CompleteRoom(Room room)
    {
        HouseDataManager.CurrentRoomComplete(room);
        RoomCompleted.Raise(room);
    }

    /// <summary>Opens the next room before the player's eyes. It needs the loaded house, and ends when the new room is on show.</summary>
    public static async Task UnlockNextRoom()
    {
        var next = GetNextRoom();
        if (!HouseDataManager.IsRoomUnlocked(next) && (RateUsDataManager.IsShowAvailable() || RateUsDataManager.IsAllTriggersFired()))
            await RateUsDataManager.ShowRateUsPopup();
        if (next == Room.Placeholder)
        {
            Unlock(next);
            return;
        }
        if (HouseManager.FindRoomView(next) is not { } slot)
            return;
        if (slot.Get<RoomUnlockScript>() is not { } script)
        {
            Log.Warning("RoomUnlockScript is missing on prefab. Probably you want to add it.", slot);
            Enter(next);
            return;
        }

        await OpenBeforeHerEyes(slot, script);
        RoomUnlocked.Raise(next);
    }

    private static async Task OpenBeforeHerEyes(RoomBasis slot, RoomUnlockScript script)
    {
        BaseDataManager.RestrictSave = true;
        BlockerManager.Show();
        try
        {
            await script.HideLock(slot);
            Enter(slot.Room);
            await script.ShowRoom(slot);
        }
        finally
        {
            if (Game.IsRunning)
            {
                BlockerManager.Hide();
                DataFolder.WriteTogether();
                BaseDataManager.RestrictSave = false;
            }
        }
    }

    private static void Enter(Room room)
    {
        Unlock(room);
        SetCurrent(room);
    }

    private static Room Neighbour(Room room, int step) =>
        room.NavigationIndex() is >= 0 and var index ? GetRoom(Math.Clamp(index + step, 0, Ordered.Count - 1)) : Room.Placeholder;
}
