/*
 * Scales an object in X and Y between a shown and a hidden factor. PropertyAnimation runs the
 * usual paths through Set and MoveTo, and the start without delay is built here.
 */
namespace Lumora;

public sealed class ScaleAnimationParams : EasedParams
{
    [Stored] private float _scale = 1;

    public float Scale { get => _scale; set => _scale = value; }

    public void SetParams(float duration, float delay, Ease ease, float scale) => (_duration, _delay, _ease, _scale) = (duration, delay, ease, scale);
}

public sealed class ScaleAnimation : PropertyAnimation<ScaleAnimationParams>
{
    public ScaleAnimationParams ShowParams => _showParams;

    /// <summary>Sets a default animation, which overshoots slightly when it shows and grows slightly before it hides.</summary>
    public void SetDefaults()
    {
        _showParams.SetParams(0.3f, 0, Eases.OutBack, 1);
        _hideParams.SetParams(0.2f, 0, Eases.InBack, 0.5f);
    }

    /// <summary>
    /// The inherited Move would add the stored delay to the tween, so its steps are repeated here
    /// without it. Stop must still come first, or an older tween would go on changing the same
    /// scale.
    /// </summary>
    public override Task DoShowWithoutDelay() => After(0, alive =>
    {
        Stop();
        return MoveTo(_showParams).With(_showParams.Ease).Ended(alive);
    });

    private protected override void Set(ScaleAnimationParams to) => Transform.SetLocalScaleXY(to.Scale);
    private protected override Tween MoveTo(ScaleAnimationParams to) => Transform.DOScaleXY(to.Scale, to.Duration).BindTo(this);
}
