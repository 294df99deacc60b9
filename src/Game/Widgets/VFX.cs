namespace Lumora;

/// <summary>The pool of effects that any screen can play.</summary>
public sealed class VFX : Pool<VFX, VFXItem, VFXComponent, string>;

public sealed class VFXItem : PoolItem<string>;
public sealed class VFXComponent : PoolableComponent<string>;
