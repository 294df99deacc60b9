using Velmoran.AssetManagement;

namespace Lumora.Events;

/// <summary>Where the looks of one event are to be had. Nothing of it is seen before all of them are on the device.</summary>
public class EventContent
{
    [Stored] private AssetReference _badgeReference = new(), _taskElementReference = new();

    protected AssetReference BadgeReference => _badgeReference;
    /// <summary>In the order in which they are fetched. What the settings leave empty, the event does without.</summary>
    protected virtual AssetReference[] DownloadKeys => [_taskElementReference];
    private AssetReference[] Needed => Array.FindAll(DownloadKeys, static key => key.IsValid);

    public virtual Task<bool> IsAllContentDownloaded() => Assets.DownloadManager.IsDownloaded(Needed);

    /// <summary>In the background. What is here already costs nothing.</summary>
    public void StartContentDownload()
    {
        foreach (var key in Needed)
            Assets.DownloadManager.BackgroundContentDownloader.Add(key);
    }

    /// <summary>The look of its button at home. The caller destroys it.</summary>
    public Task<BaseEventButtonContent> GetBadgeContent(Transform parent) => LoadAddressableView<BaseEventButtonContent>(_badgeReference, parent);

    /// <summary>The look of its entry in the order strip. The caller destroys it.</summary>
    public virtual Task<SceneObject> GetTaskElementContent(Transform parent) => Load(_taskElementReference, parent);

    /// <summary>As a child, at the parent's place. The caller destroys it.</summary>
    protected static async Task<TView> LoadAddressableView<TView>(AssetReference key, Transform parent) where TView : Component =>
        (await Load(key, parent)).Get<TView>()!;

    private static async Task<SceneObject> Load(AssetReference key, Transform parent)
    {
        var content = await Assets.InstantiateAsync(key, parent.Position, Quaternion.Identity, parent);
        content.Transform.LocalPosition = Vector3.Zero;
        return content;
    }
}
