/*
 * Switches the idle animation off during a drag or hint and on again afterwards. For a magic wand,
 * a drag also takes a trail effect, fades it in and keeps it until the drag ends or the effects
 * are force-stopped. Both ways out go through TakeTrail, so the trail is given up once.
 */
using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>A tool that is dragged onto another token. The magic wand draws a trail on its way.</summary>
public class TokenBooster : AnimatedToken
{
    private const float TrailFadeTime = 0.3f;

    /// <summary>
    /// Null unless a wand's trail is attached.
    /// </summary>
    private FadeablePoolableVfxView? _boosterTrailVFX;

    public override string ToolTip()
    {
        var effect = Type == TokenType.MagicWand ? Texts.ToolTip.DragToMagicWand : TokenConfig?.ToolTip() ?? "";
        var hint = HasUpgrade ? Texts.ToolTip.MergeWithSimilarBooster : Texts.ToolTip.MaxLevel;
        // Trimming the end of the effect text leaves a single line break before the hint.
        return effect == "" ? hint : $"{effect.TrimEnd()}\n{hint}";
    }

    public override void OnDragStateChanged(bool isDragging)
    {
        if (isDragging)
            OnDragStarted();
        else
            OnDragEnded();
    }

    public override void OnHintChanged(bool isHinted)
    {
        if (isHinted)
            StopAnimation(false);
        else
            LoopAnimation();
    }

    /// <summary>
    /// Releases the trail at once, without a fade. After a normal drag end there is none left to
    /// take, so a trail that the grid is fading is not released here.
    /// </summary>
    public override void ForceStopVFX()
    {
        if (TakeTrail() is { } trail)
            trail.Release();
        base.ForceStopVFX();
    }

    private static void SetTrailRenderers(Component effect, bool isOn)
    {
        foreach (var ribbon in effect.Object.AllBelow<TrailRenderer>())
        {
            // Drops the points already drawn, so that no old streak shows when the ribbon is
            // switched on again.
            ribbon.Clear();
            ribbon.Object.SetActive(isOn);
        }
    }

    private void OnDragStarted()
    {
        StopAnimation(false);
        if (Type != TokenType.MagicWand || VFX.Get<FadeablePoolableVfxView>("MagicWandTrail") is not { } trail)
            return;
        _boosterTrailVFX = trail;
        trail.SetupToParent(this);
        SetTrailRenderers(trail, true);
        trail.Play();
        trail.SetAlpha(0);
        trail.Fade(1, TrailFadeTime);
    }

    private void OnDragEnded()
    {
        LoopAnimation();
        if (TakeTrail() is not { } trail)
            return;
        // The grid takes over the trail while it fades, because the drop that follows may remove the wand.
        GameController.Grid.FadeOutEffect(trail, TrailFadeTime);
        trail.Fade(0, TrailFadeTime);
    }

    private FadeablePoolableVfxView? TakeTrail()
    {
        var trail = _boosterTrailVFX;
        _boosterTrailVFX = null;
        if (trail == null)
            return null;
        // The ribbons vanish at once; only the rest of the effect is left to fade.
        SetTrailRenderers(trail, false);
        return trail;
    }
}
