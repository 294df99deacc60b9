namespace Lumora;

/// <summary>Lets a bright band sweep across an image every few seconds.</summary>
public sealed class ShinyImageAnimation : Component
{
    /// <summary>The image, which must use the material "Materials/Shine".</summary>
    [Stored] private Image _image = null!;
    [Stored] private float _startShinePosition = 6;
    [Stored] private float _finishShinePosition = -6;
    [Stored] private float _shinyAngle = 0.12f;
    [Stored] private float _punchRepeatDelay = 3;

    private Tween? _tween, _repeats;

    public void StartShine(float delay)
    {
        Reset();
        _repeats?.Kill();
        _repeats = _image.RepeatShine(_startShinePosition, _finishShinePosition, delay, _punchRepeatDelay).EndWith(this);
    }

    /// <summary>Plays one sweep. It throws an <see cref="OperationCanceledException"/> if the sweep is stopped.</summary>
    public Task DoShine()
    {
        _tween?.Kill();
        _tween = _image.DOShine(_finishShinePosition);
        return _tween.Completed(Alive);
    }

    /// <summary>Stops the sweep and leaves the bright band where it is.</summary>
    public void StopShine()
    {
        _repeats?.Kill();
        _tween?.Kill();
    }

    public void Reset() => _image.SetShine(_startShinePosition, _shinyAngle);

    protected override void OnWake() => Reset();
}
