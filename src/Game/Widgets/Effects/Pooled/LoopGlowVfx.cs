namespace Lumora;

/// <summary>A glow that appears, runs through its colours repeatedly, and fades when it is stopped.</summary>
public sealed class LoopGlowVfx : Component
{
    [Stored] private Image _image = null!;
    [Stored] private Color _color = Color.White;
    [Stored] private float _appearDuration = 0.25f;
    [Stored] private Gradient _appearGradient = new();
    [Stored] private float _loopDuration = 1;
    [Stored] private Gradient _loopGradient = new();
    [Stored] private float _disappearDuration = 0.25f;

    private Tween? _tween;

    /// <summary>Raised when the glow has faded. A forced stop does not raise it.</summary>
    public event Action? AnimationCompleted;

    public void Play()
    {
        _tween?.Kill();
        _image.Color = _appearGradient.Evaluate(0) * _color;
        _tween = Through(_appearGradient, _appearDuration).OnCompleted(() => _tween = Through(_loopGradient, _loopDuration).Loop(-1));
    }

    public void Stop(bool force)
    {
        _tween?.Kill();
        if (force)
            _image.SetAlpha(0);
        else
            _tween = _image.DOFade(0, _disappearDuration).OnCompleted(() => AnimationCompleted.Raise());
    }

    private Tween Through(Gradient gradient, float duration) =>
        Tween.Progress(t => _image.Color = gradient.Evaluate(t) * _color, duration).BindTo(this);
}
