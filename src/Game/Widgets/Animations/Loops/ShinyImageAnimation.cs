namespace Lumora;

/// <summary>Lets a shine sweep across an image every few seconds.</summary>
public sealed class ShinyImageAnimation : Component
{
    /// <summary>Shown with the material "Materials/Shine".</summary>
    [Stored] private Image _image = null!;
    [Stored] private float _startShinePosition = 6;
    [Stored] private float _finishShinePosition = -6;
    [Stored] private float _shinyAngle = 0.12f;
    [Stored] private float _punchRepeatDelay = 3;

    private Routine? _timer;
    private Tween? _tween;

    public void StartShine(float delay)
    {
        Reset();
        DelayedCall.Stop(_timer);
        _timer = DelayedCall.Run(this, delay, () => ShineAndRepeat().Forget());
    }

    /// <summary>Ends as cancelled when the sweep is stopped.</summary>
    public Task DoShine()
    {
        _tween?.Kill();
        _tween = _image.DOShine(_finishShinePosition);
        return _tween.Completed(Alive);
    }

    /// <summary>The band stays where it is.</summary>
    public void StopShine()
    {
        DelayedCall.Stop(_timer);
        _tween?.Kill();
    }

    public void Reset() => _image.SetShine(_startShinePosition, _shinyAngle);

    protected override void OnWake() => Reset();

    private async Task ShineAndRepeat()
    {
        await DoShine();
        StartShine(_punchRepeatDelay);
    }
}
