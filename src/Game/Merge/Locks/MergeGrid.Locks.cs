namespace Lumora.Merge;

// The views over the locked areas. Their mechanic makes them; the grid gives them back.
public sealed partial class MergeGrid
{
    /// <summary>Seconds in which the scraps of an opened area have fallen.</summary>
    private const float OpenedLockLifetime = 3;

    private readonly List<GridBoxesLock> _openedLocks = [];

    public List<GridBoxesLock> Locks { get; } = [];

    public void RemoveLock(GridBoxesLock view)
    {
        Locks.Remove(view);
        _openedLocks.Add(view);
        DelayedCall.Run(view, OpenedLockLifetime, () =>
        {
            _openedLocks.Remove(view);
            GridBoxesLockPool.Release(view);
        });
        _stateChangedEvent.Invoke();
    }

    private void ReleaseLocks()
    {
        foreach (var view in Locks.Concat(_openedLocks))
            GridBoxesLockPool.Release(view);
        Locks.Clear();
        _openedLocks.Clear();
    }
}
