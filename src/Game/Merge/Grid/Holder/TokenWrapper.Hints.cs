/*
 * Lights up a possible merge partner, and moves or swells a token to suggest a drag or a tap. The
 * partner light runs from UpgradeHint to StopUpgradeHint, with IsUpgradeHintShown as its state.
 * The lesson hints run from DoHint or DoScaleHint to StopHint, which takes a running _hintScaling
 * as the sign of a hint. Both kinds scale the same _container, as does the pulse of a press.
 */
namespace Lumora.Merge;

// The light behind a token that the dragged one could merge with, and the motions by which lessons point at tokens.
public sealed partial class TokenWrapper
{
    private const float HintedZ = -3;
    private const float HintEffectFadeTime = 3;

    [Stored] private Transform _tokenLightContainer = null!;

    private PoolableVfxWithGlow? _upgradeHintVfx;
    private Tween? _upgradeHintTween, _hintScaling, _hintMoving;

    public bool IsUpgradeHintShown { get; private set; }

    public void UpgradeHint(bool isYellow)
    {
        // A second call changes nothing, so the colour of the first stays until the light is
        // stopped.
        if (IsUpgradeHintShown)
            return;
        ShowAsPartner(true);
        _upgradeHintVfx = VFX.Get<PoolableVfxWithGlow>(isYellow ? "MergeHintVfx" : "PurpleMergeHintVfx");
        if (_upgradeHintVfx != null)
            _upgradeHintVfx.Play(_tokenLightContainer, Vector3.Zero);
    }

    /// <param name="force">Whether the light goes out at once in place of fading.</param>
    public void StopUpgradeHint(bool force)
    {
        if (!IsUpgradeHintShown)
            return;
        ShowAsPartner(false);
        var effect = _upgradeHintVfx;
        // The field is cleared first, so a new light can start while the old effect still fades.
        _upgradeHintVfx = null;
        if (effect == null)
            return;
        if (force)
            effect.Release();
        else
            GameController.Grid.FadeOutEffect(effect, HintEffectFadeTime);
    }

    /// <summary>Moves the token again and again towards a place in the world, to suggest a drag.</summary>
    public void DoHint(Vector3 position, bool withSound)
    {
        BeginHint(new(0, 0, -5));
        var way = (position - Position).AsVector2();
        // Normalizing a zero vector would give NaN, so a target on the token itself leaves only
        // the swelling.
        var towards = way.Length() > 0.00001f ? Vector2.Normalize(way) : Vector2.Zero;
        var moving = new Sequence();
        if (withSound)
            moving.Call(static () => Sounds.Merge.m_obj_hint.PlaySound());
        // Shares are distances, however far the target is: for an offset of (3, 4), the first step
        // goes to (0.18, 0.24). The last step rests at the centre.
        foreach (var (share, seconds) in (ReadOnlySpan<(float, float)>)[(0.3f, 0.4f), (0.1f, 0.433f), (0.3f, 0.366f), (0, 0.733f), (0, 0.733f)])
            moving.Append(_container.MoveLocalTo(towards * share, seconds).With(Eases.InOutSine));
        _hintMoving = moving.Loop(-1).BindTo(_container);
        _hintScaling = ScaleSteps(_container, (1, 0.166f), (1.1f, 0.3f), (1, 0.5f), (1.1f, 0.366f), (1, 0.4f)).Loop(-1);
    }

    /// <summary>Makes the token swell again and again, to ask for a tap.</summary>
    public void DoScaleHint()
    {
        BeginHint(Vector3.Zero);
        _hintScaling = new Sequence()
            .Append(_container.DOScaleXY(1.1f, 0.4f).With(Eases.InCubic))
            .Append(_container.DOScaleXY(1, 0.6f).With(Eases.InOutSine))
            .Loop(-1).BindTo(_container);
    }

    public void StopHint()
    {
        if (_hintScaling is not { IsRunning: true })
            return;
        _hintScaling.Kill();
        _hintMoving?.Kill();
        Token.OnHintChanged(false);
        // Depth returns at once, as the glide below covers only x and y.
        _container.SetLocalPositionZ(0);
        _hintMoving = new Sequence()
            .Append(_container.MoveLocalTo(Vector2.Zero, 0.2).With(Eases.OutQuad))
            .Join(_container.DOScaleXY(1, 0.2f).With(Eases.OutQuad))
            .BindTo(_container);
    }

    private void BeginHint(Vector3 place)
    {
        Token.OnHintChanged(true);
        _container.KillTweens();
        (_container.LocalPosition, _container.LocalScale) = (place, Vector3.One);
    }

    private void ShowAsPartner(bool isShown)
    {
        IsUpgradeHintShown = isShown;
        Transform.SetLocalPositionZ(isShown ? HintedZ : RestingZ);
        // A running pulse would fight the new tween over the container's scale.
        _pulse?.Kill();
        _upgradeHintTween?.Kill();
        _upgradeHintTween = _container.DOScaleXY(isShown ? 1.1f : 1, isShown ? 0.5f : 0.2f).With(Eases.InOutSine);
    }
}
