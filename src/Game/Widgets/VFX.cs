namespace Lumora;

/// <summary>Effects that any screen may play.</summary>
public sealed class VFX : Pool<VFX, VFXItem, VFXComponent, string>;

public sealed class VFXItem : PoolItem<string>;
public sealed class VFXComponent : PoolableComponent<string>;
