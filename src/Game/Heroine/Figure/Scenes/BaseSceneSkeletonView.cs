namespace Lumora.Heroine;

/// <summary>A figure of a story's scene that has a loop of its own.</summary>
public abstract class BaseSceneSkeletonView : Component
{
    [Stored] private string _initAnimation = "";

    private SkeletonAnimation? _skeletonAnimation;

    public SkeletonAnimation Skeleton => _skeletonAnimation != null ? _skeletonAnimation : _skeletonAnimation = Get<SkeletonAnimation>()!;
    public string InitAnimation => _initAnimation;

    public virtual void Init() => Skeleton.LoopIfNamed(_initAnimation)?.SetMix(0);
}

public class BaseBaronView : BaseSceneSkeletonView;
public class BaseBodyguardView : BaseSceneSkeletonView;
public class BaseBradView : BaseSceneSkeletonView;
