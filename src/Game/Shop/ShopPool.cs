namespace Lumora.Shop;

/// <summary>The pool for views of the shop and of its offers.</summary>
public sealed class ShopPool : Pool<ShopPool, ShopPoolItem, ShopPoolComponent, string>;

public sealed class ShopPoolItem : PoolItem<string>;
public sealed class ShopPoolComponent : PoolableComponent<string>;
