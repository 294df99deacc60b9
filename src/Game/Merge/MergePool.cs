namespace Lumora.Merge;

/// <summary>The pool of tokens and of everything else that is shown with them.</summary>
public sealed class MergePool : Pool<MergePool, MergePoolItem, MergePoolComponent, string>;

public sealed class MergePoolItem : PoolItem<string>;
public sealed class MergePoolComponent : PoolableComponent<string>;
