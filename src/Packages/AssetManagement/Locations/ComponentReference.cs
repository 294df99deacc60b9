/*
 * Turns the object handles of Addressables into handles on the component T: the instantiate and
 * load calls pass their handle through SceneObjectReady, which looks the component up. An instance
 * made here goes back through ReleaseInstance, which takes the component handle.
 */
using System.Numerics;
using Engine;

namespace Velmoran.AssetManagement;

/// <summary>A reference to object templates that carry a certain component. Its own operations return that component, not the object.</summary>
public class ComponentReference<T> : AssetReference where T : Component
{
    public ComponentReference() { }
    public ComponentReference(string guid) : base(guid) { }

    public OperationHandle<T?> InstantiateAsync(Vector3 position, Quaternion rotation, Transform? parent = null) =>
        Addressables.Instantiate(this, position, rotation, parent?.Object).Then(SceneObjectReady);

    public OperationHandle<T?> InstantiateAsync(Transform? parent = null, bool instantiateInWorldSpace = false) =>
        Addressables.Instantiate(this, parent?.Object, instantiateInWorldSpace).Then(SceneObjectReady);

    public OperationHandle<T?> LoadAssetAsync() => Addressables.Load<SceneObject>(this).Then(SceneObjectReady);

    /// <summary>
    /// The new handle completes with null when the operation brought no object or the object
    /// carries no T.
    /// </summary>
    public OperationHandle<T?> SceneObjectReady(OperationHandle<SceneObject> operation) => OperationHandle<T?>.Completed(operation.Result?.Get<T>());

    public override bool ValidateAsset(object? asset) => asset is SceneObject { IsDestroyed: false } template && template.Get<T>() is not null;
    public override bool ValidateAsset(string path) => false;

    public void ReleaseInstance(OperationHandle<T?> operation)
    {
        // The result is read before the handle is released. When it is null, only the handle is
        // left to release.
        if (operation.Result is { } component)
            Addressables.ReleaseInstance(component.Object);
        operation.Release();
    }
}
