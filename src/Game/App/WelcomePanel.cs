namespace Lumora;

/// <summary>The first thing that a player can touch: it bounces, and Nola waves back.</summary>
public sealed class WelcomePanel : BaseUiButton
{
    [Stored] private PunchScaleContainer _bounce = null!;
    [Stored] private SkeletonAnimation _nola = null!;
    [Stored] private ParticleSystem _hearts = null!;

    // Already under the finger, so that the answer comes in the same frame.
    public override void OnDown(InputPoint point)
    {
        base.OnDown(point);
        _bounce.DoPunch().Forget();
        _hearts.Play();
        _nola.SetAnimation(0, "Wave", false);
        _nola.State.AddAnimation(0, "Idle", true);
    }
}
