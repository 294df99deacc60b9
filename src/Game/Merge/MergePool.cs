namespace Lumora.Merge;

/// <summary>Tokens of the board and what goes with them.</summary>
public sealed class MergePool : Pool<MergePool, MergePoolItem, MergePoolComponent, string>;

public sealed class MergePoolItem : PoolItem<string>;
public sealed class MergePoolComponent : PoolableComponent<string>;
