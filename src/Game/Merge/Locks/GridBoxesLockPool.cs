namespace Lumora.Merge;

/// <summary>What lies over locked places of the board.</summary>
public sealed class GridBoxesLockPool : Pool<GridBoxesLockPool, GridBoxesLockPoolItem, GridBoxesLockPoolComponent, string>;

public sealed class GridBoxesLockPoolItem : PoolItem<string>;
public sealed class GridBoxesLockPoolComponent : PoolableComponent<string>;
