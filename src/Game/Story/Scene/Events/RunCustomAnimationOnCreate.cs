namespace Lumora.Story;

/// <summary>Lets the figure beside it play a clip from the beginning, which may lie on top of others.</summary>
[Needs(typeof(SkeletonAnimation))]
public sealed class RunCustomAnimationOnCreate : Component
{
    [Stored] private string _animation = "";
    [Stored] private bool _loop;
    [Stored] private int _track;

    protected override void OnWake() => Get<SkeletonAnimation>()!.SetAnimation(_track, _animation, _loop);
}
