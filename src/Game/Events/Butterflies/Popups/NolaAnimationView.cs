/*
 * Plays the scene's appear, idle and disappear animations on one track, so that each SetAnimation
 * replaces what is playing.
 */
namespace Lumora.Events;

/// <summary>The animated scene with Nola and Brad in a popup.</summary>
public sealed class NolaAnimationView : Component
{
    [Stored] private SkeletonAnimation _skeletonAnimation = null!;
    [Stored] private string _appearAnimationName = "", _idleAnimationName = "", _disappearAnimationName = "";

    public void PlayAppearAnimation()
    {
        _skeletonAnimation.SetAnimation(0, _appearAnimationName, loop: false);
        // Queued rather than set, so that idle begins only when the appear animation has ended.
        _skeletonAnimation.State.AddAnimation(0, _idleAnimationName, loop: true);
    }

    public void PlayDisappearAnimation() => _skeletonAnimation.SetAnimation(0, _disappearAnimationName, loop: false);
}
