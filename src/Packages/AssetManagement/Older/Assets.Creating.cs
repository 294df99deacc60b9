/*
 * Creates instances by two routes. By location, Addressables makes the instance and SpawnedAssets
 * lists it; by address and label, the loaded template is copied and SpawnedAssetsWithLabel lists
 * the copy. For a plain address, TierOf picks the route. Unloading has to take the same route with
 * the same key, because it looks for the instance in that route's book, and the last instance to
 * leave can take the template with it.
 */
using Engine;

namespace Velmoran.AssetManagement;

#pragma warning disable CS0618 // The older operations call each other.

// The older way to create instances: each is listed under its key until it is unloaded. The methods without a wait need a loaded template.
public static partial class Assets
{
    private const string UseInstantiate = "Use InstantiateAsync";

    [Obsolete(UseInstantiate)]
    public static T? CreateAsset<T>(AssetReference assetReference) where T : Component => CreateAsset<T>(ResourceLocationManager.GetResourceLocation(assetReference)!);

    [Obsolete(UseInstantiate)]
    public static T? CreateAsset<T>(string assetKey) where T : Component =>
        TierOf(assetKey) is { } tier ? CreateAsset<T>(assetKey, tier) : CreateAsset<T>(ResourceLocationManager.GetResourceLocation(assetKey)!);

    [Obsolete(UseInstantiate)]
    public static T? CreateAsset<T>(ResourceLocation resourceLocation) where T : Component
    {
        // The handle is done at once only if nothing has to be loaded first. A finished handle
        // without a result throws its own error instead of the one about preloading.
        var creation = Addressables.Instantiate(resourceLocation);
        if (creation.IsDone)
            return HandleAssetCreation<T>(resourceLocation, creation.Result ?? throw creation.Error!);
        // Released, because an instance would otherwise appear later that nobody knows of.
        creation.Release();
        throw NotPreloaded(resourceLocation.PrimaryKey);
    }

    /// <summary>
    /// Copies the first template of the labelled load. A missing record, a missing result and an
    /// empty list all end in NotPreloaded.
    /// </summary>
    [Obsolete(UseInstantiate)]
    public static T? CreateAsset<T>(string assetKey, string assetLabel) where T : Component =>
        LabelledHandle(assetKey, assetLabel)?.Result is [var template, ..] ? HandleAssetCreation<T>(assetKey, template.Copy()) : throw NotPreloaded(assetKey);

    [Obsolete(UseInstantiate)]
    public static async Task<T?> CreateAssetAsync<T>(AssetReference assetReference) where T : Component =>
        await CreateAssetAsync<T>((await ResourceLocations.GetAsync(assetReference))!);

    /// <summary>
    /// The address is looked up without a wait even here, so it must be cached already or known to
    /// the locator.
    /// </summary>
    [Obsolete(UseInstantiate)]
    public static Task<T?> CreateAssetAsync<T>(string assetKey) where T : Component =>
        TierOf(assetKey) is { } tier ? CreateAssetAsync<T>(assetKey, tier) : CreateAssetAsync<T>(ResourceLocationManager.GetResourceLocation(assetKey)!);

    [Obsolete(UseInstantiate)]
    public static async Task<T?> CreateAssetAsync<T>(ResourceLocation resourceLocation) where T : Component =>
        HandleAssetCreation<T>(resourceLocation, await Addressables.Instantiate(resourceLocation));

    /// <summary>
    /// The load comes first because it makes the record from which CreateAsset then takes its
    /// template.
    /// </summary>
    [Obsolete(UseInstantiate)]
    public static async Task<T?> CreateAssetAsync<T>(string assetKey, string assetLabel) where T : Component
    {
        await LoadAssetAsync(assetKey, assetLabel);
        return CreateAsset<T>(assetKey, assetLabel);
    }

    /// <summary>
    /// Lists the object and not its component, because unloading compares objects. The listing
    /// comes first, so it is done even when the object has no T and the result is null.
    /// </summary>
    [Obsolete(UseInstantiate)]
    public static T? HandleAssetCreation<T>(ResourceLocation resourceLocation, SceneObject instance) where T : Component => Register(SpawnedAssets, resourceLocation, instance).Get<T>();

    [Obsolete(UseInstantiate)]
    public static T? HandleAssetCreation<T>(string assetKey, SceneObject instance) where T : Component => Register(SpawnedAssetsWithLabel, assetKey, instance).Get<T>();

    // With unloadHandle, unloading the last instance of a template unloads the template too.

    [Obsolete(UseUnload)]
    public static void UnloadAsset<T>(T asset, AssetReference assetReference, bool unloadHandle = true) where T : Component
    {
        // The caller does not wait. With a cached location the whole unload has run before this
        // method returns; otherwise it happens after the lookup.
        Unload().Forget();

        async Task Unload() => UnloadAsset(asset, (await ResourceLocationManager.GetResourceLocationAsync(assetReference))!, unloadHandle);
    }

    [Obsolete(UseUnload)]
    public static void UnloadAsset<T>(T asset, string assetKey, bool unloadHandle = true) where T : Component
    {
        // The tier is asked for anew, so the current label must still be the one the template was
        // loaded with for its handle to be found.
        if (TierOf(assetKey) is { } tier)
            UnloadAsset(asset, assetKey, tier, unloadHandle);
        else
            UnloadAsset(asset, ResourceLocationManager.GetResourceLocation(assetKey)!, unloadHandle);
    }

    [Obsolete(UseUnload)]
    public static void UnloadAsset<T>(T asset, ResourceLocation resourceLocation, bool unloadHandle = true) where T : Component
    {
        Addressables.ReleaseInstance(asset.Object);
        // WasLast stands on the left so that the instance leaves the list even when unloadHandle
        // is false. With two instances listed, the first unload leaves one and keeps the template;
        // the second leaves none and unloads it. A location under which nothing was ever listed
        // throws here.
        if (WasLast(SpawnedAssets[resourceLocation], asset.Object) && unloadHandle)
            UnloadAsset(resourceLocation);
    }

    [Obsolete(UseUnload)]
    public static void UnloadAsset<T>(T asset, string assetKey, string assetLabel, bool unloadHandle = true) where T : Component
    {
        // This instance is a plain copy of the template that Addressables did not make, so it is
        // destroyed and not released.
        asset.Object.Destroy();
        if (WasLast(SpawnedAssetsWithLabel[assetKey], asset.Object) && unloadHandle)
            UnloadAsset(assetKey, assetLabel);
    }

    private static SceneObject Register<TKey>(Dictionary<TKey, List<SceneObject>> book, TKey key, SceneObject instance) where TKey : notnull
    {
        // Adds a list only for a new key. An emptied list stays in the book and is used again.
        book.TryAdd(key, []);
        book[key].Add(instance);
        return instance;
    }

    private static bool WasLast(List<SceneObject> instances, SceneObject instance)
    {
        // Compares by identity, since the instance has already been released or destroyed by now.
        instances.RemoveAll(listed => ReferenceEquals(listed, instance));
        return instances.Count == 0;
    }

    /// <summary>
    /// Logs the message and returns the exception instead of throwing it, so that callers can use
    /// it in a throw expression.
    /// </summary>
    private static NotImplementedException NotPreloaded(string key)
    {
        var message = $"Unable to create {key} synchronously. You have to preload it first.";
        Log.Error(message);
        return new(message);
    }
}
