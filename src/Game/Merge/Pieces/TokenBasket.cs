namespace Lumora.Merge;

/// <summary>The hoop that balls are dragged into.</summary>
public sealed class TokenBasket : Token
{
    [Stored] private ParticleSystem _basketVFX = null!;

    private Tween? _scaleTweener;

    public BasketTokenConfig? BasketTokenConfig => TokenConfig as BasketTokenConfig;

    public void OnBallMerged()
    {
        StopPunch();
        _scaleTweener = Transform.DOScaleXY(1.2f, 0.15f).Loop(2, LoopKind.Yoyo);
        _basketVFX.Play();
    }

    public override void OnReleased()
    {
        StopPunch();
        _basketVFX.Stop(clear: true);
        base.OnReleased();
    }

    // A punch swings back to the size at which it began.
    private void StopPunch()
    {
        _scaleTweener?.Kill();
        Transform.LocalScale = Vector3.One;
    }
}
