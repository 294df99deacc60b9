using Velmoran.AssetManagement;

namespace Lumora.Events;

/// <summary>References to the pictures and templates of one event. They are only shown when all of them have been downloaded.</summary>
public class EventContent
{
    [Stored] private AssetReference _badgeReference = new(), _taskElementReference = new();

    protected AssetReference BadgeReference => _badgeReference;
    /// <summary>Everything that has to be downloaded, in the order of download. References that the settings leave empty are skipped.</summary>
    protected virtual AssetReference[] DownloadKeys => [_taskElementReference];
    private AssetReference[] Needed => Array.FindAll(DownloadKeys, static key => key.IsValid);

    public virtual Task<bool> IsAllContentDownloaded() => Assets.DownloadManager.IsDownloaded(Needed);

    /// <summary>Starts to download in the background what is not on the device yet.</summary>
    public void StartContentDownload()
    {
        foreach (var key in Needed)
            Assets.DownloadManager.BackgroundContentDownloader.Add(key);
    }

    /// <summary>Creates the look of the event's button at home. The caller destroys it.</summary>
    public Task<BaseEventButtonContent> GetBadgeContent(Transform parent) => LoadAddressableView<BaseEventButtonContent>(_badgeReference, parent);

    /// <summary>Creates the look of the event's entry on the order strip. The caller destroys it.</summary>
    public virtual Task<SceneObject> GetTaskElementContent(Transform parent) => Load(_taskElementReference, parent);

    /// <summary>Creates the template as a child of the given parent, at its position. The caller destroys it.</summary>
    protected static async Task<TView> LoadAddressableView<TView>(AssetReference key, Transform parent) where TView : Component =>
        (await Load(key, parent)).Get<TView>()!;

    private static async Task<SceneObject> Load(AssetReference key, Transform parent)
    {
        var content = await Assets.InstantiateAsync(key, parent.Position, Quaternion.Identity, parent);
        content.Transform.LocalPosition = Vector3.Zero;
        return content;
    }
}
