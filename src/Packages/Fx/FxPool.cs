/*
 * Builds effect copies from the registered templates and queues the free ones by effect name. Init
 * hands over the templates and starts a routine that fills the queues over several frames. Get
 * takes a free copy or creates one, then begins its use; Release resets the copy and queues it
 * again. It has to follow Init, since names are looked up among the templates set there.
 */
using System.Collections;
using System.Numerics;
using Engine;

namespace Velmoran;

/// <summary>Creates the copies for <see cref="FxManager"/> and keeps the free ones, far from every camera.</summary>
public sealed class FxPool : Component
{
    private const int CopiesPerFrame = 10;

    private static FxPool? _instance;

    private readonly Dictionary<string, Queue<PoolableFx>> _free = [];
    private Fx?[] _objects = [];

    public static FxPool Instance
    {
        get
        {
            if (_instance != null)
                return _instance;
            var root = new SceneObject("FXsPool");
            root.Transform.Position = new(1000, 1000, 0);
            root.KeepAcrossScenes();
            return _instance = root.Add<FxPool>();
        }
    }

    /// <summary>Makes the copies in advance over the next frames. An effect that is asked for sooner is made at once.</summary>
    public static void Init(Fx?[] objects, Action? complete)
    {
        Instance._objects = objects;
        Instance.StartRoutine(Instance.PrePool(complete));
    }

    internal static PoolableFx? Get(string type, Transform? parent, Vector3 localPosition)
    {
        var fx = Instance.TakeFree(type) ?? Instance.Create(type);
        fx?.Begin(parent, localPosition);
        return fx;
    }

    internal static void Release(PoolableFx fx)
    {
        // The copy is reset before it is queued, so a queued one is ready for its next use. It
        // must be on loan: FxManager checks that first, as a second call would queue the same copy
        // twice.
        fx.Reset(Instance.Object);
        Instance.Park(fx);
    }

    private IEnumerator PrePool(Action? complete)
    {
        var made = 0;
        foreach (var fx in _objects)
        {
            if (fx is null || fx.SceneObject == null)
            {
                Log.Error("FX is missing");
                continue;
            }
            for (var i = 0; i < fx.InstancesCount; i++)
            {
                Park(Create(fx.Name)!);
                // The counter is tested before it rises, so the routine pauses after copies 1, 11,
                // 21 and so on.
                if (made++ % CopiesPerFrame == 0)
                    yield return null;
            }
        }
        complete.Raise();
    }

    private PoolableFx? Create(string type)
    {
        if (Array.Find(_objects, fx => fx?.Name == type)?.SceneObject is not { } template)
        {
            Log.Warning($"FX {type} not exist");
            return null;
        }
        var fx = template.Copy(Object).Add<PoolableFx>();
        // The registry name is set here because Park files the copy under it. Init then records
        // the untouched scale, rotation and lifetimes that Reset restores, so it must run before
        // the first use.
        fx.Name = type;
        fx.Init();
        return fx;
    }

    private PoolableFx? TakeFree(string type)
    {
        // A free effect may have been destroyed where it waited.
        while (_free.TryGetValue(type, out var queue) && queue.TryDequeue(out var fx))
            if (fx != null)
                return fx;
        return null;
    }

    private void Park(PoolableFx fx)
    {
        if (!_free.TryGetValue(fx.Name, out var queue))
            _free.Add(fx.Name, queue = new());
        queue.Enqueue(fx);
    }
}
