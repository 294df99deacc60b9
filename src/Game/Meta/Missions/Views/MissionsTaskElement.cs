/*
 * Draws the missions' entry, opens the missions popup on a click and animates its own coming and
 * going. Show and Hide share one tween field, and each kills the tween found there before it
 * starts its own, so that two never pull at the scale and the alpha together.
 */
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>The view of the missions' entry, at the head of the order strip.</summary>
public sealed class MissionsTaskElement : PopupTaskElement
{
    public const string PoolKey = "MissionsTaskElement";

    [Stored] private Transform _container = null!;
    [Stored] private FadeGroup _fadeGroup = null!;

    private Sequence? _scaleTween;

    public override float VisibilityLevel => 10;
    public Transform Container => _container;
    protected override int BadgeValue => ItemNotificationManager.Missions.Amount;

    public override void OnClick() => PopupManager.Open<MissionsToDoPopup>(null, closeLast: false);

    public void Show(bool withAnimation)
    {
        _scaleTween?.Kill();
        // Gives the start values of the animation or, without one, the final values. These also
        // undo what a finished Hide leaves: scale 0.257 and alpha 0.
        _fadeGroup.SetAlpha(withAnimation ? 0 : 1);
        _container.SetLocalScaleXY(withAnimation ? 0.3f : 1);
        if (!withAnimation)
            return;
        _scaleTween = new Sequence()
            .Append(_fadeGroup.Fade(1, 0.133f, FadeElements.All).With(Eases.InOutSine))
            .Append(_container.DOScaleXY(1.07f, 0.166f).With(Eases.InOutSine))
            .Append(_container.DOScaleXY(0.95f, 0.1f).With(Eases.InOutSine))
            .Append(_container.DOScaleXY(1, 0.1f).With(Eases.InOutSine));
        _scaleTween.BindTo(this);
    }

    /// <summary>
    /// Returns the tween so that the caller can wait for its end. Join runs the fade together with
    /// the last shrink.
    /// </summary>
    public Tween Hide()
    {
        _scaleTween?.Kill();
        _scaleTween = new Sequence()
            .Append(_container.DOScaleXY(0.85f, 0.234f))
            .Append(_container.DOScaleXY(1.07f, 0.134f))
            .Append(_container.DOScaleXY(0.257f, 0.2f))
            .Join(_fadeGroup.Fade(0, 0.2f, FadeElements.All));
        return _scaleTween.With(Eases.InOutSine).BindTo(this);
    }
}
