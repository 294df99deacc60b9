/*
 * Loads templates and records their handles: LoadedHandles by location, HandlesWithLabel by
 * address and then by label. For a plain address, TierOf decides which of the two is used, for
 * loading and unloading alike. A load joins a recorded handle that is still usable and otherwise
 * starts a new one. Unloading goes through TryRelease, and a record is dropped only if that really
 * released the handle. The dependency methods apply all this to what a view or another owner says
 * it needs.
 */
using Engine;

namespace Velmoran.AssetManagement;

#pragma warning disable CS0618 // The older operations call each other.

// The older way to load templates. It keeps records of its own, which the present operations never read, and counts nothing.
public static partial class Assets
{
    private const string UseLoad = "Use LoadAsync<T>", UseUnload = "Use Unload<T>";

    [Obsolete(UseLoad)]
    public static Task LoadAssetAsync(string assetKey) =>
        TierOf(assetKey) is { } tier ? LoadAssetAsync(assetKey, tier) : LoadAssetAsync(ResourceLocationManager.GetResourceLocation(assetKey)!);

    [Obsolete(UseLoad)]
    public static async Task LoadAssetAsync(AssetReference assetReference) =>
        await LoadAssetAsync((await ResourceLocationManager.GetResourceLocationAsync(assetReference))!);

    /// <summary>Loads a template. Waits for a load that still runs, and begins a failed one anew.</summary>
    [Obsolete(UseLoad)]
    public static async Task LoadAssetAsync(ResourceLocation resourceLocation)
    {
        // The handle is recorded before the wait, so a second call for the same location joins
        // this load. DropIfFailed also answers true for a handle that was released elsewhere, and
        // the new handle then replaces it.
        if (!LoadedHandles.TryGetValue(resourceLocation, out var handle) || DropIfFailed(handle))
            LoadedHandles[resourceLocation] = handle = Addressables.Load<SceneObject>(resourceLocation);
        await handle;
    }

    [Obsolete(UseLoad)]
    public static async Task LoadAssetAsync(string assetKey, string assetLabel)
    {
        // A record that is running or has succeeded is only awaited. A failed one is released here
        // and overwritten below.
        if (LabelledHandle(assetKey, assetLabel) is { } known && !DropIfFailed(known))
        {
            await known;
            return;
        }
        HandlesWithLabel.TryAdd(assetKey, []);
        await (HandlesWithLabel[assetKey][assetLabel] = Addressables.LoadAll<SceneObject>([assetKey, assetLabel]));
        // Only the call that began the load waits this further frame; a call that joined it
        // returns as soon as the handle is done.
        await Wait.NextFrame(Game.Running);
    }

    /// <summary>
    /// Starts the loads together. If one of them fails, the wait still lasts until the others have
    /// ended, and then throws.
    /// </summary>
    [Obsolete(UseLoad)]
    public static Task LoadAssetsAsync(IEnumerable<AssetReference> assetReferences) => Task.WhenAll(assetReferences.Select(LoadAssetAsync));

    public static Task LoadAssetsAsync(IEnumerable<string> assetKeys) => Task.WhenAll(assetKeys.Select(LoadAssetAsync));

    public static async Task LoadAssetDependenciesAsync(object owner, IRuntimeDataProvider? runtimeData = null)
    {
        // An owner may be of both kinds, and its static templates are then loaded before the
        // runtime ones begin. An owner of neither kind loads nothing.
        if (owner is IStaticContentDependenciesOwner always)
            await LoadAssetsAsync(always.StaticContentReferences);
        if (owner is IRuntimeContentDependenciesOwner varying)
            await LoadAssetsAsync(varying.GetProvider(runtimeData).AssetKeys);
    }

    /// <summary>Keeps the older operations from unloading the location until the restriction is removed.</summary>
    public static void RestrictAssetUnload(ResourceLocation resourceLocation) => RestrictedUnloadLocationPrimaryKeys.Add(resourceLocation.PrimaryKey);
    /// <summary>
    /// Looks in ResourceLocations and not in ResourceLocationManager, so the reference must have
    /// been resolved by ResourceLocations.GetAsync before; otherwise the lookup throws.
    /// </summary>
    public static void RestrictAssetUnload(AssetReference assetReference) => RestrictAssetUnload(ResourceLocations.Get(assetReference)!);
    public static void RestrictAssetUnload(string assetKey) => RestrictAssetUnload(ResourceLocations.Get(assetKey)!);

    /// <summary>
    /// Removing the restriction releases nothing by itself. A template whose unload was refused
    /// stays loaded until UnloadAsset is called again.
    /// </summary>
    public static void RemoveUnloadAssetRestriction(ResourceLocation resourceLocation) => RestrictedUnloadLocationPrimaryKeys.Remove(resourceLocation.PrimaryKey);
    public static void RemoveUnloadAssetRestriction(AssetReference assetReference) => RemoveUnloadAssetRestriction(ResourceLocations.Get(assetReference)!);
    public static void RemoveUnloadAssetRestriction(string assetKey) => RemoveUnloadAssetRestriction(ResourceLocations.Get(assetKey)!);

    [Obsolete(UseUnload)]
    public static void UnloadAsset(AssetReference assetReference) => UnloadAsset(ResourceLocationManager.GetResourceLocation(assetReference)!);

    [Obsolete(UseUnload)]
    public static void UnloadAsset(string assetKey)
    {
        if (TierOf(assetKey) is { } tier)
            UnloadAsset(assetKey, tier);
        else
            UnloadAsset(ResourceLocationManager.GetResourceLocation(assetKey)!);
    }

    [Obsolete(UseUnload)]
    public static void UnloadAsset(ResourceLocation resourceLocation)
    {
        // A refused release leaves the record in place, so that later loads still find the handle
        // and a later unload can release it.
        if (TryRelease(LoadedHandles.GetValueOrDefault(resourceLocation), resourceLocation.PrimaryKey, SpawnedAssets.GetValueOrDefault(resourceLocation)))
            LoadedHandles.Remove(resourceLocation);
    }

    [Obsolete(UseUnload)]
    public static void UnloadAsset(string assetKey, string assetLabel)
    {
        if (!TryRelease(LabelledHandle(assetKey, assetLabel), assetKey, SpawnedAssetsWithLabel.GetValueOrDefault(assetKey)))
            return;
        // Both levels exist here, because TryRelease succeeds only with a recorded handle. With
        // two labels under an address, the first unload leaves the entry with one label, and the
        // second removes the entry as well.
        HandlesWithLabel[assetKey].Remove(assetLabel);
        if (HandlesWithLabel[assetKey].Count == 0)
            HandlesWithLabel.Remove(assetKey);
    }

    [Obsolete(UseUnload)]
    public static void UnloadAssets(IEnumerable<AssetReference> assetReferences)
    {
        foreach (var assetReference in assetReferences)
            UnloadAsset(assetReference);
    }

    [Obsolete(UseUnload)]
    public static void UnloadAssets(IEnumerable<string> assetKeys)
    {
        foreach (var assetKey in assetKeys)
            UnloadAsset(assetKey);
    }

    [Obsolete(UseUnload)]
    public static void UnloadAssetDependencies(object owner, IRuntimeDataProvider? runtimeData = null) => UnloadViewDependencies(owner, null, runtimeData);

    /// <summary>Unloads the templates of the closing view, except those that the opening view always needs.</summary>
    public static void UnloadViewDependencies(object closingView, object? openingView, IRuntimeDataProvider? runtimeData = null)
    {
        // Except gives each reference once. If the closing view needs A and B and the opening view
        // needs B, only A is unloaded. Without an opening view, or with one that names no static
        // templates, all of them go.
        if (closingView is IStaticContentDependenciesOwner always)
            UnloadAssets(always.StaticContentReferences.Except((openingView as IStaticContentDependenciesOwner)?.StaticContentReferences ?? []));
        // Runtime templates are not compared with the opening view. Without runtimeData they stay
        // loaded, since the data is what the provider is chosen by.
        if (closingView is IRuntimeContentDependenciesOwner varying && runtimeData is not null)
            UnloadAssets(varying.GetProvider(runtimeData).AssetKeys);
    }

    /// <summary>
    /// Null sends the caller to the route by location. A tiered address gets an answer that is not
    /// null even when there is no current label, and so stays on the labelled route.
    /// </summary>
    private static string? TierOf(string assetKey) =>
        AssetManagementConfig.UseAssetTiering && AssetManagementConfig.IsAssetTiered(assetKey) ? AssetManagementConfig.CurrentTierLabel ?? "" : null;

    private static OperationHandle<IReadOnlyList<SceneObject>>? LabelledHandle(string assetKey, string assetLabel) =>
        HandlesWithLabel.GetValueOrDefault(assetKey)?.GetValueOrDefault(assetLabel);

    /// <summary>
    /// Tells whether a new load is needed. A failed handle is released first, which makes it
    /// invalid; a valid handle that is running or has succeeded gives false.
    /// </summary>
    private static bool DropIfFailed(OperationHandle handle)
    {
        if (handle.Status == OperationStatus.Failed)
            handle.Release();
        return !handle.IsValid;
    }

    private static bool TryRelease(OperationHandle? handle, string key, List<SceneObject>? instances)
    {
        if (handle is not { IsValid: true })
            return false;
        // This only warns. Unless the key is restricted, the handle is released although instances
        // are left.
        if (instances is { Count: > 0 })
            Log.Warning($"Unloading handle for {key} won't work because it still has spawned assets.");
        // Restrictions hold primary keys, while the labelled route passes its address as the key.
        // A restriction therefore covers both routes when the two texts are equal.
        if (RestrictedUnloadLocationPrimaryKeys.Contains(key))
            return false;
        handle.Release();
        return true;
    }
}
