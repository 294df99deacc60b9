namespace Lumora.Merge;

/// <summary>The pool of the views that cover locked areas of the board.</summary>
public sealed class GridBoxesLockPool : Pool<GridBoxesLockPool, GridBoxesLockPoolItem, GridBoxesLockPoolComponent, string>
{
    public static bool Holds(string key) => Array.Exists(Instance.Items, item => item.Key == key);
}

public sealed class GridBoxesLockPoolItem : PoolItem<string>;
public sealed class GridBoxesLockPoolComponent : PoolableComponent<string>;
