using Engine;

namespace Velmoran.AssetManagement;

/// <summary>Tells the space in megabytes on the disk that holds the game's data. -1 means that it is not known.</summary>
public static class DiskUtilsWrapper
{
    public static int CheckAvailableSpace(bool isAndroidExternal = false) => Addressables.Source.IsDiskFull ? 0 : Device.FreeStorage;
    public static int GetTotalSpace(bool isAndroidExternal = false) => Device.TotalStorage;
    public static int GetBusySpace(bool isAndroidExternal = false) =>
        GetTotalSpace(isAndroidExternal) is > 0 and var total && CheckAvailableSpace(isAndroidExternal) is >= 0 and var free ? total - free : -1;

    /// <summary>Whether the player has been asked to make room, and there has been none since.</summary>
    public static bool IsLowAsSheKnows { get; set; }

    /// <summary>Whether there is too little space for saves, views and downloads. Asks the device only when a threshold is set.</summary>
    public static bool IsStorageLow()
    {
        var isLow = AssetManagementConfig.LowStorageSpaceThreshold is not 0 and var threshold && CheckAvailableSpace(true) is not -1 and var free && free < threshold;
        IsLowAsSheKnows &= isLow;
        return isLow;
    }
}
