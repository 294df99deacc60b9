namespace Lumora;

public sealed class NiceScaleAnimationParams : TimedParams
{
    [Stored] private float _scale = 1;

    public float Scale => _scale;
}

/// <summary>Scales an object with a squash and stretch effect. When it shows, the height overshoots and the width follows. When it hides, the width
/// shrinks first while the height grows once more.</summary>
public sealed class NiceScaleAnimation : BaseUiAnimation
{
    [Stored] private NiceScaleAnimationParams _showParams = new();
    [Stored] private NiceScaleAnimationParams _hideParams = new();

    private Sequence? _scaling;

    public override void Show() => Put(_showParams);
    public override void Hide() => Put(_hideParams);
    public override Task DoShow(float delay) => After(delay, alive => Scale(_showParams, Eases.InCubic, Eases.OutBack, alive));
    public override Task DoHide(float delay) => After(delay, alive => Scale(_hideParams, Eases.OutCubic, Eases.InBack, alive));

    private void Stop()
    {
        Transform.KillTweens();
        _scaling?.Kill();
    }

    private void Put(NiceScaleAnimationParams settings)
    {
        Stop();
        Transform.SetLocalScaleXY(settings.Scale);
    }

    private Task Scale(NiceScaleAnimationParams settings, Ease width, Ease height, CancellationToken alive)
    {
        Stop();
        var start = Transform.LocalScale;
        _scaling = new Sequence()
            .Join(Tween.Float(() => start.X, x => Transform.SetLocalScaleX(x), settings.Scale, settings.Duration).With(width))
            .Join(Tween.Float(() => start.Y, y => Transform.SetLocalScaleY(y), settings.Scale, settings.Duration).With(height));
        return _scaling.After(settings.Delay).EndWith(Transform).Ended(alive);
    }
}
