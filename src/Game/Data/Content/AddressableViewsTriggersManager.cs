using static Lumora.Data.AddressableViewsTriggersConfig;

namespace Lumora.Data;

/// <summary>Says when it is time to fetch a remote view, ahead of its first opening.</summary>
public static class AddressableViewsTriggersManager
{
    private static readonly DownloadTriggers Triggers = new();

    /// <summary>May come more than once for a view.</summary>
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
