namespace Lumora.Story;

/// <summary>The figure beside it plays a clip from the beginning, perhaps on top of others.</summary>
[Needs(typeof(SkeletonAnimation))]
public sealed class RunCustomAnimationOnCreate : Component
{
    [Stored] private string _animation = "";
    [Stored] private bool _loop;
    [Stored] private int _track;

    protected override void OnWake() => Get<SkeletonAnimation>()!.SetAnimation(_track, _animation, _loop);
}
