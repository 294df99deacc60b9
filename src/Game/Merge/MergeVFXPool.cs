namespace Lumora.Merge;

/// <summary>Labels and hints on tokens.</summary>
public sealed class MergeVFXPool : Pool<MergeVFXPool, MergeVFXPoolItem, MergeVFXPoolComponent, MergeVFX>;

public sealed class MergeVFXPoolItem : PoolItem<MergeVFX>;
public sealed class MergeVFXPoolComponent : PoolableComponent<MergeVFX>;

public enum MergeVFX { PopupLabel = 0, UpgradeHint = 1, RarityLabel = 2 }
