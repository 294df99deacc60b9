namespace Lumora;

/// <summary>The pool of interface parts that several screens use.</summary>
public sealed class UIPool : Pool<UIPool, UIPoolItem, UIPoolComponent, string>;

public sealed class UIPoolItem : PoolItem<string>;
public sealed class UIPoolComponent : PoolableComponent<string>;
