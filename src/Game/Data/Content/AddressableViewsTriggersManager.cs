using static Lumora.Data.AddressableViewsTriggersConfig;

namespace Lumora.Data;

/// <summary>Announces when a remote view should be downloaded, before it is first opened.</summary>
public static class AddressableViewsTriggersManager
{
    private static readonly DownloadTriggers Triggers = new();

    /// <summary>Raised when a view should be downloaded. It may be raised several times for one view.</summary>
    public static event Action<AddressableViewData>? ViewDownloadTriggered;

    public static void Init()
    {
        Triggers.Clear();
        foreach (var (name, view) in TriggersData)
            Triggers.Watch($"View \"{name}\"", view.UnlockType, view.TriggersData, () => OnAllTriggersCompleted(view));
    }

    private static void OnAllTriggersCompleted(AddressableViewData view)
    {
        if (view.LoadType == ViewLoadType.Remote)
            ViewDownloadTriggered.Raise(view);
    }
}
