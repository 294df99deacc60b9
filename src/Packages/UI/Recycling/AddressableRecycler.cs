using System.Numerics;
using Engine;
using Velmoran.AssetManagement;

namespace Velmoran.UI;

/// <summary>
/// Lends widgets by key whose templates may have to be downloaded first. A request can take long, so a screen that has closed meanwhile gives the
/// widget back at once.
/// </summary>
public sealed class AddressableRecycler : SettingsAsset
{
    public sealed class AddressableObject
    {
        public string Key = "";
        public AssetReference? AssetRef;
        /// <summary>Whether a widget that is given back is destroyed, without its release call, and its content unloaded.</summary>
        public bool UnloadOnRelease;
    }

    /// <summary>Marks a widget that was made here, so that it returns here whichever recycler it is given to.</summary>
    public sealed class RecyclableComponent : Component
    {
        public string Key { get; set; } = "";
    }

    private static AddressableRecycler? _instance;

    [Stored] private List<AddressableObject> _objects = [];

    private readonly ParkingLot<string> _lot = new(nameof(AddressableRecycler));
    private Dictionary<string, AssetReference>? _table;

    public static AddressableRecycler Instance => _instance != null ? _instance : _instance = ConfigAssets.Load<AddressableRecycler>();

    public static List<AddressableObject> Objects => Instance._objects;

    public Transform Root => _lot.Root;

    /// <summary>The templates by key. Built at the first use; a key that is listed twice throws.</summary>
    public Dictionary<string, AssetReference> Table =>
        _table ??= _objects.Where(static o => o.AssetRef is { IsValid: true }).ToDictionary(static o => o.Key, static o => o.AssetRef!);

    public static AddressableObject? GetData(string key) => Objects.Find(o => o.Key == key);

    /// <summary>Returns a widget, or null for a key that is not listed. Throws when the download fails.</summary>
    public static async Task<T?> Get<T>(string key) where T : Element
    {
        var item = Instance._lot.Take(key)?.Get<T>() ?? await Instance.CreateObject<T>(key);
        (item as IReceivable)?.OnReceived();
        return item;
    }

    public static void Release<T>(T? recyclableObject) where T : Element
    {
        if (recyclableObject == null || recyclableObject.Get<RecyclableComponent>() is not { Key: var key })
            return;
        if (GetData(key) is { UnloadOnRelease: true })
            recyclableObject.Object.Destroy();
        else
            Instance._lot.TakeBack(key, recyclableObject);
    }

    private async Task<T?> CreateObject<T>(string key) where T : Element
    {
        if (!Table.TryGetValue(key, out var reference))
        {
            Log.Error($"[Addressable Recycler] No template is registered under the key {key}");
            return null;
        }
        var copy = await Assets.InstantiateAsync(reference, _lot.Position, Quaternion.Identity, Root);
        copy.Add<RecyclableComponent>().Key = key;
        copy.Name = $"{copy.Name.Replace("(Clone)", "")} [Recyclable]";
        (copy.Get<IRecyclable>() as ICreatable)?.OnCreate();
        return copy.Get<T>();
    }
}
