using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>Where a recycler's elements wait by their key: inactive, far from every camera, and first in, first out.</summary>
internal sealed class ParkingLot<TKey>(string name) where TKey : notnull
{
    private readonly Dictionary<TKey, Queue<Element>> _queues = [];
    private Transform? _root;

    public Vector3 Position { get; } = new(1000, 1000, 0);

    public Transform Root
    {
        get
        {
            if (_root != null)
                return _root;
            var root = new SceneObject(name);
            root.Transform.Position = Position;
            root.KeepAcrossScenes();
            return _root = root.Transform;
        }
    }

    public Element? Take(TKey key)
    {
        if (!_queues.TryGetValue(key, out var queue))
            return null;
        while (queue.TryDequeue(out var item))
        {
            // The element may have been destroyed where it waited.
            if (item == null)
                continue;
            item.IsParked = false;
            item.Object.BeginUse();
            item.Parent = null;
            item.Scale = Vector3.One;
            item.Transform.Opacity = 1;
            item.Object.SetActive(true);
            return item;
        }
        return null;
    }

    /// <summary>Ends the element's present use and parks it.</summary>
    public void TakeBack(TKey key, Element instance)
    {
        if (instance.IsParked)
        {
            Log.Warning($"[{name}] {instance} is already released", instance);
            return;
        }
        // Set first: flows that end with this use may try to give the element back too.
        instance.IsParked = true;
        instance.Parent = Root;
        instance.LocalPosition = Vector3.Zero;
        // Comes before the callback, or an old flow could write into the next user's element.
        instance.Object.EndUse();
        (instance as IReleasable)?.OnReleased();
        Park(key, instance);
    }

    public void Park(TKey key, Element element)
    {
        element.IsParked = true;
        if (!_queues.TryGetValue(key, out var queue))
            _queues.Add(key, queue = new());
        queue.Enqueue(element);
        element.Object.SetActive(false);
    }
}
