using System.Collections;
using System.Numerics;
using Engine;

namespace Velmoran.ObjectPool;

/// <summary>
/// Lends copies of templates by key. What comes back waits for its next use, inactive and far from every camera. A lent copy belongs to the active
/// scene and is destroyed with it.
/// </summary>
/// <typeparam name="TPool">The pool's own class.</typeparam>
/// <typeparam name="TItem">The class of its templates.</typeparam>
/// <typeparam name="TComponent">The component that stands on each of its objects.</typeparam>
/// <typeparam name="TKey">The type of the keys that its objects are asked for with.</typeparam>
public abstract class Pool<TPool, TItem, TComponent, TKey> : SingletonPoolConfigAsset<TPool>, IPool<TKey>
    where TPool : Pool<TPool, TItem, TComponent, TKey>, new()
    where TItem : PoolItem<TKey>
    where TComponent : PoolableComponent<TKey>
    where TKey : notnull
{
    private static Scene? _sharedObjects;

    [Stored] protected TItem[] Items = [];

    private protected readonly Dictionary<TKey, Queue<PoolableComponent<TKey>>> PooledObjects = [];
    private protected readonly Dictionary<TKey, TItem> TemplatesToPool = [];
    private readonly Dictionary<TItem, int> _made = [];
    private SceneObject _root = null!;
    private RoutineRunner _routineRunner = null!;

    private static IPool<TKey> Shared => Instance;

    public static bool Contains(TKey key) => Instance.TemplatesToPool.ContainsKey(key);

    /// <summary>Lends an object, or returns null for a key that the pool does not hold. The caller gives it a parent and a place.</summary>
    public static T? Get<T>(TKey key) where T : class => Shared.Get<T>(key);
    public static T? Get<T>(TKey key, Transform? parent) where T : class => Place(Get<T>(key), null, null, parent);
    public static T? Get<T>(TKey key, Vector3 position) where T : class => Place(Get<T>(key), position, null, null);
    public static T? Get<T>(TKey key, Vector3 position, Transform? parent) where T : class => Place(Get<T>(key), position, null, parent);
    public static T? Get<T>(TKey key, Vector3 position, Quaternion rotation) where T : class => Place(Get<T>(key), position, rotation, null);
    public static T? Get<T>(TKey key, Vector3 position, Quaternion rotation, Transform? parent) where T : class => Place(Get<T>(key), position, rotation, parent);

    /// <summary>Lends an object that outlives the active scene.</summary>
    public static T? GetShared<T>(TKey key) where T : class
    {
        var item = Get<T>(key);
        (item as Component)?.Object.MoveTo(_sharedObjects!);
        return item;
    }

    /// <summary>Takes back an object of this pool, by any component on it.</summary>
    public static void Release(Component? component) => Shared.Release(component);
    public static void Release(SceneObject? sceneObject) => Shared.Release(sceneObject == null ? null : sceneObject.Get<TComponent>());

    /// <summary>Makes copies in advance, one of each key in a frame.</summary>
    public static IEnumerator PrePool()
    {
        yield return Shared.PrePool();
    }

    /// <summary>Reads the templates and makes copies in advance, a few in each frame. Copies that were needed sooner count too.</summary>
    public static async Task Fill(CancellationToken token)
    {
        const int CopiesAFrame = 16;
        await Wait.NextFrame(token);
        var pool = Instance;
        foreach (var (key, item) in pool.TemplatesToPool)
            for (var made = 0; pool._made.GetValueOrDefault(item) < item.Count; made++)
            {
                if (made % CopiesAFrame == 0)
                    await Wait.NextFrame(token);
                pool.PooledObjects[key].Enqueue(pool.CreateObject(item.Template, key));
            }
        foreach (var item in pool.Items.Where(static item => item.HasTemplate && item.SceneObject == null))
        {
            await Wait.NextFrame(token);
            _ = item.Template;
        }
    }

    public override void InitPool()
    {
        PooledObjects.Clear();
        TemplatesToPool.Clear();
        _made.Clear();
        foreach (var item in Items)
        {
            if (!item.HasTemplate)
                continue;
            TemplatesToPool.Add(item.Key, item);
            PooledObjects.Add(item.Key, new((int)item.Count));
        }

        var name = $"[{typeof(TPool).Name}]";
        _root = new SceneObject(name);
        _root.Transform.Position = new(1000, 1000, 0);
        _routineRunner = _root.Add<RoutineRunner>();
        _root.KeepAcrossScenes();
        _sharedObjects = Scene.Create(name);
    }

    T? IPool<TKey>.Get<T>(TKey key) where T : class
    {
        if (!TemplatesToPool.TryGetValue(key, out var item))
        {
            Log.Error($"[{typeof(TPool).Name}] Key {key} not found.");
            return null;
        }
        var component = TakeParked(key) ?? CreateObject(item.Template, key);
        component.Object.SetParent(null);
        component.Object.MoveTo(Scene.Active);
        component.Received();
        return component.Get<T>();
    }

    void IPool<TKey>.Release(Component? component)
    {
        if (component == null || component.Get<TComponent>() is not { } pooled)
            return;
        if (pooled.InPool)
        {
            Log.Warning($"[{typeof(TPool).Name}] Object with key {pooled.Key}, already released.", pooled.Object);
            return;
        }
        pooled.Released();
        pooled.Object.SetParent(_root);
        pooled.Transform.LocalPosition = Vector3.Zero;
        // An object that shrank or faded away, by itself or with its card, would otherwise be lent again like that.
        var original = TemplatesToPool[pooled.Key].Template.Transform;
        (pooled.Transform.LocalRotation, pooled.Transform.LocalScale, pooled.Transform.Opacity) = (original.LocalRotation, original.LocalScale, original.Opacity);
        PooledObjects[pooled.Key].Enqueue(pooled);
    }

    IEnumerator IPool.PrePool()
    {
        if (TemplatesToPool.Count == 0)
        {
            Log.Warning($"[{typeof(TPool).Name}] Nothing to pre pool.");
            yield break;
        }
        Routine[] routines = [.. TemplatesToPool.Keys.Select(key => _routineRunner.StartRoutine(CreateObjects(key)))];
        while (routines.Any(static r => r.IsRunning))
            yield return null;
    }

    private static T? Place<T>(T? item, Vector3? position, Quaternion? rotation, Transform? parent) where T : class
    {
        if (item is not Component { Transform: var transform })
            return item;
        transform.Parent = parent;
        transform.Position = position ?? transform.Position;
        transform.Rotation = rotation ?? transform.Rotation;
        return item;
    }

    private PoolableComponent<TKey>? TakeParked(TKey key)
    {
        // A waiting object may have been destroyed.
        while (PooledObjects[key].TryDequeue(out var parked))
            if (parked != null)
                return parked;
        return null;
    }

    private TComponent CreateObject(SceneObject template, TKey key)
    {
        _made[TemplatesToPool[key]] = _made.GetValueOrDefault(TemplatesToPool[key]) + 1;
        var copy = template.Copy(_root);
        copy.Transform.LocalPosition = Vector3.Zero;
        var component = copy.Add<TComponent>();
        component.Create(key, inPool: true);
        return component;
    }

    private IEnumerator CreateObjects(TKey key)
    {
        var item = TemplatesToPool[key];
        for (var i = 0; i < item.Count; i++)
        {
            PooledObjects[key].Enqueue(CreateObject(item.Template, key));
            yield return null;
        }
    }
}
