using System.Numerics;

namespace Engine;

/// <summary>
/// Loads content by address, whether it ships with the program, was downloaded or still has to be. An operation that needs no download is finished
/// when the call returns.
/// </summary>
/// <remarks>A key is an address, an <see cref="AssetReference"/>, a label or a location.</remarks>
public static class Addressables
{
    private static AddressableState State => Game.Current.Part<AddressableState>();

    /// <summary>The source of all downloads: the web address of the settings, or the "Remote" folders beside the program.</summary>
    public static ContentSource Source
    {
        get => State.Source;
        set => State.Source = value;
    }

    /// <summary>Returns the path or web address that a bundle is fetched from. It is called before each download.</summary>
    public static Func<ResourceLocation, string>? InternalIdTransform
    {
        get => State.InternalIdTransform;
        set => State.InternalIdTransform = value;
    }

    /// <summary>Reads the catalogue, unless a look-up has done so already. Fails when there is none.</summary>
    public static OperationHandle<ResourceLocator> Initialize() => OperationHandle<ResourceLocator>.Of(State.ReadCatalogue);

    /// <summary>Finds the names of the catalogues that are newer at the source than in the game.</summary>
    public static OperationHandle<IReadOnlyList<string>> CheckForCatalogUpdates() => OperationHandle<IReadOnlyList<string>>.Start(handle => State.CheckForUpdates(handle.Released));

    /// <summary>Downloads newer catalogues and uses them until the program ends.</summary>
    public static OperationHandle<IReadOnlyList<ResourceLocator>> UpdateCatalogs(IEnumerable<string> catalogs) =>
        OperationHandle<IReadOnlyList<ResourceLocator>>.Start(handle => State.Update(catalogs, handle.Released));

    /// <summary>Finds the locations of a key whose assets can be had as the given type. Finding none is no failure.</summary>
    public static OperationHandle<IReadOnlyList<ResourceLocation>> Locate(object key, Type? type = null) =>
        OperationHandle<IReadOnlyList<ResourceLocation>>.Completed(State.Locator.Locate(key, type));

    /// <summary>Finds the locations that carry every one of the keys.</summary>
    public static OperationHandle<IReadOnlyList<ResourceLocation>> LocateAll(IEnumerable<object> keys, Type? type = null) =>
        OperationHandle<IReadOnlyList<ResourceLocation>>.Completed(State.Locator.LocateAll(keys, type));

    /// <summary>The number of bytes that must still be downloaded before all of the keys can be used.</summary>
    public static OperationHandle<long> GetDownloadSize(IEnumerable<object?> keys) =>
        OperationHandle<long>.Of(() => State.Missing(keys).Sum(b => b.Size));

    public static OperationHandle<long> GetDownloadSize(object? key) => GetDownloadSize([key]);

    /// <summary>Downloads all bundles that the keys need. Releasing the handle stops the download.</summary>
    public static OperationHandle Download(IEnumerable<object?> keys) =>
        OperationHandle.Start(async handle => await State.Fetch(State.Missing(keys), handle));

    /// <summary>
    /// Deletes the downloaded bundle that holds each location, unless it is in use. The further bundles that it needs stay, since others may need
    /// them too.
    /// </summary>
    public static void ClearCache(IEnumerable<ResourceLocation?> locations)
    {
        foreach (var bundle in locations.SelectMany(l => l?.Bundles.Take(1) ?? []).Distinct())
            bundle.ClearCache();
    }

    /// <summary>
    /// Loads a sprite, sound, skeleton, settings or an object template (as <see cref="SceneObject"/> or as a component on it), and first downloads
    /// what is missing. Releasing the handle gives up this claim only.
    /// </summary>
    public static OperationHandle<T> Load<T>(object? key) where T : EngineObject =>
        OperationHandle<T>.Start(async handle => (T)await State.Load(key, typeof(T), handle));

    /// <summary>The text of a file, named with its ending, in the bundle that holds an asset. Null when the bundle is not on the device.</summary>
    public static string? ReadText(object key, string name)
    {
        if (State.Locator.Locate(key, null) is not [{ Bundles: [{ IsCached: true } bundle, ..] }, ..])
            return null;
        // The claim closes the bundle's file again when it ends.
        bundle.Claim();
        try
        {
            return bundle.Read(name) is { } bytes ? AssetFile.TextOf(bytes) : null;
        }
        finally
        {
            bundle.GiveBack();
        }
    }

    /// <summary>Loads all assets of the type that carry every one of the keys.</summary>
    public static OperationHandle<IReadOnlyList<T>> LoadAll<T>(IEnumerable<object> keys) where T : EngineObject =>
        OperationHandle<IReadOnlyList<T>>.Start(async handle =>
        {
            var assets = new List<T>();
            foreach (var location in State.Locator.LocateAll(keys, typeof(T)))
                assets.Add((T)await State.Load(location, typeof(T), handle));
            return assets;
        });

    /// <summary>
    /// Copies a template to a place in the world. The template stays loaded until the copy is destroyed, whatever destroys it. Releasing the handle
    /// only stops an operation that has not finished.
    /// </summary>
    public static OperationHandle<SceneObject> Instantiate(object? key, Vector3 position, Quaternion rotation, SceneObject? parent = null) =>
        Instantiate(key, template => template.Copy(parent, position, rotation));

    /// <summary>Copies a template below a parent. The template's own place counts relative to the parent or, if asked for, in the world.</summary>
    public static OperationHandle<SceneObject> Instantiate(object? key, SceneObject? parent = null, bool inWorldSpace = false) =>
        Instantiate(key, template => inWorldSpace
            ? template.Copy(parent, template.Transform.LocalPosition, template.Transform.LocalRotation)
            : template.Copy(parent));

    /// <summary>
    /// Destroys an instance that <see cref="Instantiate(object?, SceneObject?, bool)"/> has made. Any other object is left alone, and the result is
    /// false.
    /// </summary>
    public static bool ReleaseInstance(SceneObject instance)
    {
        if (instance == null || instance.Get<TrackedInstance>() is not { IsHeld: true })
            return false;
        instance.Destroy();
        return true;
    }

    private static OperationHandle<SceneObject> Instantiate(object? key, Func<SceneObject, SceneObject> copy) =>
        OperationHandle<SceneObject>.Start(async handle =>
        {
            var template = Load<SceneObject>(key);
            handle.Missing = template.Missing;
            try
            {
                using (handle.Released.Register(template.Release))
                    await template;
                handle.Released.ThrowIfCancellationRequested();
                var instance = copy(template.Result!);
                instance.Add<TrackedInstance>().Hold(template);
                return instance;
            }
            catch
            {
                template.Release();
                throw;
            }
        });
}
