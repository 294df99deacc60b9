namespace Lumora;

/// <summary>A <see cref="ShinyButton"/> whose pressed look is an animation. Without an image it keeps still.</summary>
public class ShinyAnimatedButton : AnimatedUiButton
{
    [Stored] private List<Transform> _punchScaleContainers = [];
    /// <summary>Shown with the material "Materials/Shine".</summary>
    [Stored] private Image? _image;
    [Stored] private float _startShinePosition = 6;
    [Stored] private float _finishShinePosition = -6;
    [Stored] private float _shinyAngle = 0.12f;
    [Stored] private float _punchRepeatDelay = 3;

    private Tween? _sweeps;

    private Punch Punch => field ??= new(this, _punchScaleContainers);

    public void StartPunch(float delay)
    {
        if (_image == null)
            return;
        _image.SetShine(_startShinePosition, _shinyAngle);
        _sweeps?.Kill();
        _sweeps = _image.RepeatShine(_startShinePosition, _finishShinePosition, delay, _punchRepeatDelay).EndWith(this);
        Punch.Repeat(delay, _punchRepeatDelay);
    }

    /// <summary>A sweep under way goes on.</summary>
    public void StopPunch()
    {
        if (_image == null)
            return;
        _sweeps?.Kill();
        if (!_image.IsShineAt(_startShinePosition))
            _image.DOShine(_finishShinePosition);
        Punch.Relax();
    }

    public override void OnDown(InputPoint point)
    {
        StopPunch();
        base.OnDown(point);
    }

    public override void OnUp(InputPoint point)
    {
        base.OnUp(point);
        StartPunch(_punchRepeatDelay);
    }

    protected override void OnWake()
    {
        if (_image != null)
            _image.SetShine(_startShinePosition, _shinyAngle);
    }
}
