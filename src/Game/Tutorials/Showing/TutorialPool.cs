namespace Lumora.Tutorials;

/// <summary>The pool of the hands and masks that lessons lay over the screen.</summary>
public sealed class TutorialPool : Pool<TutorialPool, TutorialPoolItem, TutorialPoolComponent, TutorialElement>;

public sealed class TutorialPoolItem : PoolItem<TutorialElement>;
public sealed class TutorialPoolComponent : PoolableComponent<TutorialElement>;

public enum TutorialElement { TutorialMaskView = 0, TutorialHandView = 1 }
