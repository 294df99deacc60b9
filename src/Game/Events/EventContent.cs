using Velmoran.AssetManagement;

namespace Lumora.Events;

/// <summary>Where the looks of one event are to be had. They may have to be downloaded.</summary>
public class EventContent : SettingsAsset
{
    [Stored] private AssetReference _taskElementReference = new();

    /// <summary>The look of its entry in the order strip. The caller destroys it.</summary>
    public virtual async Task<SceneObject> GetTaskElementContent(Transform parent)
    {
        var content = await Assets.InstantiateAsync(_taskElementReference, parent.Position, Quaternion.Identity, parent);
        content.Transform.LocalPosition = Vector3.Zero;
        return content;
    }
}
