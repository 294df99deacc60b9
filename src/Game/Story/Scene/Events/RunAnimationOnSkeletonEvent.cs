namespace Lumora.Story;

/// <summary>
/// Plays another clip at an event of the present one. It is only for figures outside the scene's group, because a stage would wait for ever for the
/// clip that is replaced.
/// </summary>
public sealed class RunAnimationOnSkeletonEvent : BaseSkeletonEvent
{
    [Stored] private string _animation = "";
    [Stored] private bool _loop;

    protected override void OnEvent() => Skeleton.SetAnimation(0, _animation, _loop);
}
