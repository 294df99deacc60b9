/*
 * Hands out the object that was returned last, or creates one when none is waiting. Either
 * callback may be null; ListPool uses the one on release to clear its lists.
 */
using Engine;

namespace Velmoran.UI;

/// <summary>Keeps plain objects for their next use.</summary>
public sealed class ObjectPool<T>(Action<T>? actionOnReceive, Action<T>? actionOnRelease) where T : new()
{
    private readonly Stack<T> _stack = [];

    /// <summary>How many objects were ever created.</summary>
    public int CountAll { get; private set; }
    /// <summary>
    /// Objects still lent out: 5 created with 2 waiting leaves 3.
    /// </summary>
    public int CountActive => CountAll - CountInactive;
    public int CountInactive => _stack.Count;

    public T Get()
    {
        if (!_stack.TryPop(out var element))
        {
            element = new();
            CountAll++;
        }
        actionOnReceive?.Invoke(element);
        return element;
    }

    public void Release(T element)
    {
        if (_stack.TryPeek(out var last) && ReferenceEquals(last, element))
        {
            Log.Error("Internal error. Trying to destroy object that is already released to pool.");
            return;
        }
        // Runs before the push, so objects wait in the stack already reset.
        actionOnRelease?.Invoke(element);
        _stack.Push(element);
    }
}
