using Engine;

namespace Velmoran.AssetManagement;

/// <summary>Megabytes on the disk that holds the game's data. -1 is no answer.</summary>
public static class DiskUtilsWrapper
{
    public static int CheckAvailableSpace(bool isAndroidExternal = false) => Addressables.Source.IsDiskFull ? 0 : Device.FreeStorage;
    public static int GetTotalSpace(bool isAndroidExternal = false) => Device.TotalStorage;
    public static int GetBusySpace(bool isAndroidExternal = false) =>
        GetTotalSpace(isAndroidExternal) is > 0 and var total && CheckAvailableSpace(isAndroidExternal) is >= 0 and var free ? total - free : -1;

    /// <summary>The player has been asked to make room, and since then there has been none.</summary>
    public static bool IsLowAsSheKnows { get; set; }

    /// <summary>The one rule for "too little space", for saves, views and downloads. Asks the device only when a threshold is set.</summary>
    public static bool IsStorageLow()
    {
        var isLow = AssetManagementConfig.LowStorageSpaceThreshold is not 0 and var threshold && CheckAvailableSpace(true) is not -1 and var free && free < threshold;
        IsLowAsSheKnows &= isLow;
        return isLow;
    }
}
