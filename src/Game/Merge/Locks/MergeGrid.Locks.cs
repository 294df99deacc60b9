namespace Lumora.Merge;

// The views over the locked areas. Their mechanic creates them, and the grid returns them to the pool.
public sealed partial class MergeGrid
{
    /// <summary>How long the remains of the boxes need to fall out of view when a locked area has been opened, in seconds.</summary>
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
