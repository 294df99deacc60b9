using System.Collections;
using Engine;

namespace Velmoran.UI;

/// <summary>
/// Lends elements by their class, so that lists, blockers and overlays make no new ones each time. What comes back waits for its next use, inactive
/// and far from every camera.
/// </summary>
public sealed class Recycler : SettingsAsset
{
    public enum State { None = 0, Initialization = 1, Initialized = 2 }

    /// <summary>A template and how many copies are made in advance.</summary>
    public sealed class Recyclable
    {
        public int Count = 1;
        public SceneObject? SceneObject;
    }

    private static Recycler? _instance;

    [Stored] private List<Recyclable> _recyclelables = [];
    /// <summary>The addresses of templates that are read after the start. None of them is copied in advance.</summary>
    [Stored] private List<string> _later = [];

    private readonly ParkingLot<Type> _lot = new(nameof(Recycler));
    private Dictionary<Type, SceneObject>? _table;
    private State _state;
    private int _laterRead;

    public static Recycler Instance => _instance != null ? _instance : _instance = ConfigAssets.Load<Recycler>("UI/");

    public static List<Recyclable> Recyclables => Instance._recyclelables;

    /// <summary>The templates by the class of their element. Built at the first use; a class that is listed twice throws.</summary>
    public Dictionary<Type, SceneObject> Table => _table ??= BuildTable();

    /// <summary>The parent of all elements that wait.</summary>
    public Transform Root => _lot.Root;

    /// <summary>
    /// Returns an element of exactly this class, or null when there is no template for it. The caller gives it a parent, a place and a layer, and
    /// gives it back with <see cref="Release{T}"/>.
    /// </summary>
    public static T? Get<T>() where T : Element => Instance.GetObject<T>();

    public static void Release<T>(T? instance) where T : Element => Instance.ReleaseObject(instance);

    /// <summary>Makes all copies in advance, three templates in a frame.</summary>
    public static Task PrePool() => Instance.PrePoolInternal();

    /// <summary>Makes all copies in advance as a routine, one copy in a frame.</summary>
    public static IEnumerator PrePool(Action? complete)
    {
        yield return Instance.PrePoolInternal(complete);
    }

    public static void Add(SceneObject template, Type type)
    {
        if (!Recyclables.Exists(r => KeyOf(r.SceneObject) == type))
            Recyclables.Add(new() { SceneObject = template });
    }

    public static void Trim() => Recyclables.RemoveAll(static r => r.SceneObject == null);

    /// <summary>Adds the template of the input blocker, which needs no entry in the asset. Called once, right after the first scene.</summary>
    public static void AfterSceneLoad()
    {
        var template = new SceneObject(nameof(Blocker), Instance.Root.Object, active: false);
        template.Add<Blocker>();
        template.Add<BoxCollider2DScaler>();
        Instance.Table.Add(typeof(Blocker), template);
    }

    /// <summary>Adds the next of the later templates to the table. Returns false when all are in it.</summary>
    public bool ReadOneOfLater()
    {
        if (_laterRead == _later.Count)
            return false;
        var address = _later[_laterRead++];
        if (Resources.Load<SceneObject>(address) is { } template && KeyOf(template) is { } key)
            Table.Add(key, template);
        else
            Log.Error($"[Recycler] {address} is no template with an IRecyclable component");
        return true;
    }

    protected override void OnRead() => _state = State.None;

    private static Type? KeyOf(SceneObject? template) => template == null ? null : template.Get<IRecyclable>()?.GetType();

    private Dictionary<Type, SceneObject> BuildTable()
    {
        var table = new Dictionary<Type, SceneObject>(_recyclelables.Count);
        foreach (var recyclable in _recyclelables)
        {
            var template = recyclable.SceneObject;
            if (template == null)
                continue;
            if (KeyOf(template) is { } key)
                table.Add(key, template);
            else
                Log.Error($"Missing IRecyclable component on {template}", template);
        }
        return table;
    }

    private T? GetObject<T>() where T : Element
    {
        var item = _lot.Take(typeof(T)) as T ?? CreateObject<T>();
        (item as IReceivable)?.OnReceived();
        return item;
    }

    private T? CreateObject<T>() where T : Element
    {
        SceneObject? template;
        while (!Table.TryGetValue(typeof(T), out template))
        {
            if (ReadOneOfLater())
                continue;
            Log.Error($"[Recycler] Hasn't template with type of {typeof(T)}");
            return null;
        }
        var copy = template.Copy(position: template.Transform.Position);
        copy.Name = NameOf(template);
        (copy.Get<IRecyclable>() as ICreatable)?.OnCreate();
        copy.SetParent(Root.Object);
        return copy.Get<T>();
    }

    private void ReleaseObject(Element? instance)
    {
        if (instance == null)
            return;
        // Lists and layouts give all their rows to this recycler, also those of the other one.
        if (instance.Get<AddressableRecycler.RecyclableComponent>() != null)
            AddressableRecycler.Release(instance);
        else
            _lot.TakeBack(instance.GetType(), instance);
    }

    private static string NameOf(SceneObject template) => $"{template.Name} [Recyclable]";

    private async Task PrePoolInternal()
    {
        if (!BeginPrePool())
            return;
        var count = 0;
        foreach (var recyclable in _recyclelables)
        {
            if (recyclable.SceneObject == null)
                continue;
            foreach (var _ in MakeCopies(recyclable))
            {
            }
            if (++count % 3 == 0)
                await Wait.NextFrame(Game.Running);
        }
        _state = State.Initialized;
    }

    private IEnumerator PrePoolInternal(Action? complete)
    {
        if (!BeginPrePool())
            yield break;
        foreach (var recyclable in _recyclelables)
            foreach (var _ in MakeCopies(recyclable))
                yield return null;
        _state = State.Initialized;
        complete?.Invoke();
    }

    private bool BeginPrePool()
    {
        if (_state != State.None)
        {
            Log.Warning($"[Recycler] Not necessary many call, current state is {_state}");
            return false;
        }
        _state = State.Initialization;
        return true;
    }

    /// <summary>Makes the copies and parks one with each step.</summary>
    private IEnumerable<Element> MakeCopies(Recyclable recyclable)
    {
        if (recyclable.SceneObject == null)
            yield break;
        for (var i = 0; i < recyclable.Count; i++)
        {
            // Frames may pass between two steps, so the template may be gone.
            var template = recyclable.SceneObject;
            if (template == null)
            {
                Log.Error("[Recycler] Some game object is missing");
                yield break;
            }
            var copy = template.Copy();
            if (copy.Get<IRecyclable>() is not Element element)
            {
                Log.Error($"[Recycler] SceneObject is not Element: {copy.Name}");
                copy.Destroy();
                continue;
            }
            element.Position = _lot.Position with { Z = element.Position.Z };
            (element as ICreatable)?.OnCreate();
            element.Parent = Root;
            copy.Name = NameOf(template);
            _lot.Park(element.GetType(), element);
            yield return element;
        }
    }
}
