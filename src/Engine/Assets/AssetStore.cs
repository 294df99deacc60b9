using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Loads assets by their address from the files of folders or of a bundle, each only once. What a file mentions is looked for here first, then in the
/// other stores.
/// </summary>
public sealed class AssetStore(IReadOnlyList<IAssetFiles> files, params IReadOnlyList<AssetStore> others)
{
    private sealed class Addresses
    {
        public readonly ConditionalWeakTable<EngineObject, string> ByAsset = [];
    }

    private readonly Dictionary<(string Address, AssetLoader Loader), EngineObject?> _loaded = [];
    private readonly Dictionary<(string Address, Type Type), EngineObject> _made = [];
    private readonly HashSet<string> _reading = [];

    /// <summary>
    /// Whether the store has been given up, so that nobody loads from it any more. Its assets last as long as something shows them.
    /// </summary>
    internal bool IsGivenBack { get; private set; }

    /// <summary>The paths of all files with their endings, each one once.</summary>
    public IEnumerable<string> Names => NamesIn("");

    private static List<AssetLoader> Loaders => Game.Current.Part<AssetLoaders>().All;

    public T? Load<T>(string address) where T : EngineObject => (T?)Load(address, typeof(T));

    /// <summary>Loads the asset at an address. Null when it is missing or of another type. A file that cannot be read throws.</summary>
    public EngineObject? Load(string address, Type type)
    {
        foreach (var loader in Loaders)
            if (loader.Serves(type) && Load(address, type, loader) is { } asset
                && (type.IsInstanceOfType(asset) ? asset : (asset as SceneObject)?.Get(type)) is { } found)
                return found;
        foreach (var other in others)
            if (other.Load(address, type) is { } found)
                return found;
        return others.Count == 0 && type is { IsAbstract: false } && type.IsAssignableTo(typeof(IMadeFromAddress)) ? Make(address, type) : null;
    }

    /// <param name="below">The path of a folder with its closing slash.</param>
    internal IEnumerable<string> NamesIn(string below) => files.SelectMany(f => f.NamesIn(below)).Distinct().Order(StringComparer.Ordinal);

    /// <summary>The bytes of a file, which is named with its ending. Null when there is no such file.</summary>
    public byte[]? Read(string name)
    {
        foreach (var from in files)
            if (from.Read(name) is { } bytes)
                return bytes;
        return null;
    }

    /// <summary>Opens a file, which is named with its ending, as a stream. Any thread may call it on a store of folders.</summary>
    internal Stream? Open(string name)
    {
        foreach (var from in files)
            if (from.Open(name) is { } stream)
                return stream;
        return null;
    }

    /// <summary>Logs a fault that a loader has found in a file which can be used all the same.</summary>
    public void Report(string fault) => Log.Error(fault);

    /// <summary>Splits the name of a file into its address and the loader for its kind. Null when no loader reads it.</summary>
    public static (string Address, AssetLoader Loader)? Identify(string name) =>
        Loaders.Where(l => name.EndsWith(l.Ending, StringComparison.Ordinal)).MaxBy(l => l.Ending.Length) is { } loader
            ? (name[..^loader.Ending.Length], loader)
            : null;

    /// <summary>
    /// The address that an asset, or the template that a component stands on, was loaded from. Null for anything that was not loaded.
    /// </summary>
    public static string? AddressOf(EngineObject asset) =>
        Game.Current.Part<Addresses>().ByAsset.TryGetValue(asset is Component component ? component.Object : asset, out var address) ? address : null;

    internal void Keep(AssetFile file, EngineObject asset)
    {
        asset.Name = file.Address[(file.Address.LastIndexOf('/') + 1)..];
        _loaded[(file.Address, file.Loader)] = asset;
        Game.Current.Part<Addresses>().ByAsset.AddOrUpdate(asset, file.Address);
    }

    /// <summary>Forgets all loaded assets, so that a single picture which is still shown does not keep the others in memory.</summary>
    internal void GiveBack()
    {
        IsGivenBack = true;
        _loaded.Clear();
        _made.Clear();
    }

    internal void Forget(string address)
    {
        foreach (var loader in Loaders)
            _loaded.Remove((address, loader));
    }

    /// <param name="name">The path of the file with its ending.</param>
    internal bool HasRead(string name) => Identify(name) is { } key && _loaded.ContainsKey(key);

    /// <summary>Whether a file is being read right now: its object can be found, but is not yet fit to be copied.</summary>
    internal bool IsReading(string name) => _reading.Contains(name);

    private EngineObject Make(string address, Type type)
    {
        if (_made.GetValueOrDefault((address, type)) is { IsDestroyed: false } known)
            return known;
        var asset = (EngineObject)StoredFields.Of(type).Create();
        asset.Name = address;
        ((IMadeFromAddress)asset).MakeFrom(address);
        Game.Current.Part<Addresses>().ByAsset.Add(asset, address);
        return _made[(address, type)] = asset;
    }

    private EngineObject? Load(string address, Type type, AssetLoader loader)
    {
        var key = (address, loader);
        // A file that was missing is not looked for again. An asset that was destroyed is made anew.
        if (_loaded.TryGetValue(key, out var known) && (known is null || known != null))
            return known;
        if (Read(address + loader.Ending) is not { } bytes)
            return _loaded[key] = null;

        var file = new AssetFile(this, loader, address, type, bytes);
        _reading.Add(file.Name);
        try
        {
            if (loader.Read(file) is not { } asset)
                return null;
            Keep(file, asset);
            return asset;
        }
        catch (Exception e)
        {
            _loaded.Remove(key);
            if (e is ContentException)
                throw;
            throw new ContentException(file.Name, 0, e.Message, e);
        }
        finally
        {
            _reading.Remove(file.Name);
        }
    }
}
