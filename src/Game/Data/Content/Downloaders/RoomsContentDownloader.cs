using Lumora.House;
using Velmoran.AssetManagement;

namespace Lumora.Data;

/// <summary>Downloads the current room and the next ones, and small versions of the next rooms that are not on the device yet.</summary>
public sealed class RoomsContentDownloader : ContentDownloader
{
    private readonly int _bufferLength = ConstantsConfig.Instance.DownloaderSettings.RoomsBufferLength;
    private readonly int _bufferLowResLength = ConstantsConfig.Instance.DownloaderSettings.RoomsLowResBufferLength;

    private static IEnumerable<Room> Rooms => RoomManager.RoomConfigs.Select(static config => config.Room);

    /// <summary>Returns whether the full version of a room is on the device.</summary>
    public static Task<bool> IsDownloaded(Room room) => IsOnDevice(RoomConfigs.GetRoomAssetReference(room));

    public override void Init()
    {
        RoomManager.RoomUnlocked += room => AddRooms(room).Forget();
        Begin().Forget();
    }

    private async Task Begin()
    {
        // The frame in which all managers start has no time for this.
        await Wait.NextFrame(Game.Running);
        foreach (var room in Rooms)
            if (RoomConfigs.GetRoomAssetReferenceLowRes(room) is { } small && !small.Equals(RoomConfigs.GetRoomAssetReference(room)) && await IsDownloaded(room))
                Remove(small);
        await AddRooms(RoomManager.CurrentRoom);
    }

    private async Task AddRooms(Room lastUnlockedRoom)
    {
        var start = lastUnlockedRoom.NavigationIndex();
        if (start < 0)
            return;
        var left = _bufferLowResLength;
        foreach (var room in Rooms.Skip(start).TakeWhile(_ => left > 0))
        {
            if (RoomConfigs.GetRoomAssetReferenceLowRes(room) is var small && (await IsDownloaded(room) || await IsOnDevice(small)))
                continue;
            Add(small);
            left--;
        }

        // If fewer rooms are left than should be downloaded, the earlier rooms take their place.
        var ahead = Rooms.Skip(start).Take(_bufferLength + 1).ToList();
        foreach (var room in ahead.Concat(Rooms.Take(ahead.Count > _bufferLength ? 0 : start)))
            Add(RoomConfigs.GetRoomAssetReference(room));
    }

    // A key that no catalogue knows would make the download manager throw.
    private static async Task<bool> IsOnDevice(AssetKey key) => await key.GetResourceLocation() is { } location && await Downloads.IsDownloaded(location);
}
