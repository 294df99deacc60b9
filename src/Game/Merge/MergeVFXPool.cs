namespace Lumora.Merge;

/// <summary>The pool of labels and hints that are shown over tokens.</summary>
public sealed class MergeVFXPool : Pool<MergeVFXPool, MergeVFXPoolItem, MergeVFXPoolComponent, MergeVFX>;

public sealed class MergeVFXPoolItem : PoolItem<MergeVFX>;
public sealed class MergeVFXPoolComponent : PoolableComponent<MergeVFX>;

public enum MergeVFX { PopupLabel = 0, UpgradeHint = 1, RarityLabel = 2 }
