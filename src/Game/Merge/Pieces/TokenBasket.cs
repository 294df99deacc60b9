namespace Lumora.Merge;

/// <summary>The hoop of the basketball event, into which balls are dragged.</summary>
public sealed class TokenBasket : Token
{
    [Stored] private ParticleSystem _basketVFX = null!;
    /// <summary>The animation that is shown in place of the hoop's picture while a ball falls through.</summary>
    [Stored] private SkeletonAnimation _shot = null!;
    [Stored] private SoundClip? _swish;

    private Tween? _scaleTweener;

    public BasketTokenConfig? BasketTokenConfig => TokenConfig as BasketTokenConfig;

    public void OnBallMerged()
    {
        StopPunch();
        _scaleTweener = Transform.DOScaleXY(1.2f, 0.15f).Loop(2, LoopKind.Yoyo);
        _basketVFX.Play();
        _swish.PlaySound();
        Icon.HideIcon();
        _shot.Object.SetActive(true);
        _shot.SetAnimation(0, "Score", loop: false).Complete += _ => EndShot();
    }

    public override void OnReleased()
    {
        StopPunch();
        _basketVFX.Stop(clear: true);
        _shot.Object.SetActive(false);
        base.OnReleased();
    }

    private void EndShot()
    {
        _shot.Object.SetActive(false);
        Icon.ShowIcon();
    }

    // A punch swings back to the size at which it began, so the full size is restored before the next one.
    private void StopPunch()
    {
        _scaleTweener?.Kill();
        Transform.LocalScale = Vector3.One;
    }
}
