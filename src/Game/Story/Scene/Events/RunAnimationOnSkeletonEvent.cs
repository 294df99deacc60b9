namespace Lumora.Story;

/// <summary>
/// Another clip follows at the called moment. Only for figures outside the scene's group: a stage would wait for ever for
/// the clip that this one replaces.
/// </summary>
public sealed class RunAnimationOnSkeletonEvent : BaseSkeletonEvent
{
    [Stored] private string _animation = "";
    [Stored] private bool _loop;

    protected override void OnEvent() => Skeleton.SetAnimation(0, _animation, _loop);
}
