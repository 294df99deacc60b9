namespace Lumora;

/// <summary>Parts that several screens show.</summary>
public sealed class UIPool : Pool<UIPool, UIPoolItem, UIPoolComponent, string>;

public sealed class UIPoolItem : PoolItem<string>;
public sealed class UIPoolComponent : PoolableComponent<string>;
