namespace Lumora.Story;

/// <summary>A skyline that passes a driving car. Scripts set its speed. It passes to the left when the car drives forward.</summary>
public sealed class LuxuryTaxiCity : Component
{
    /// <summary>The picture of the skyline, which repeats after its native width. Without it only the layers pass.</summary>
    [Stored] private Image? _image;
    /// <summary>The nearer and farther things that pass along, each at its own share of the speed.</summary>
    [Stored] private List<BaseScroller> _layers = [];

    private float _halfWidth, _width;
    private float _currentTimeScale = 1;
    private float _speed;
    private Tween? _tween;

    /// <summary>The speed in units a second, at the present speed of the episode.</summary>
    public float Speed => _speed * _currentTimeScale;

    public void SetCurrentTimeScale(float value) => _currentTimeScale = value;

    public void SetSpeed(float speed)
    {
        _tween?.Kill();
        _speed = speed;
    }

    public Tween TweenSpeed(float speed, float duration)
    {
        _tween?.Kill();
        return _tween = Tween.Float(() => _speed, value => _speed = value, speed, duration / _currentTimeScale).EndWith(this);
    }

    protected override void OnWake()
    {
        _width = _image != null ? _image.NativeSize.X : 0;
        _halfWidth = _width / 2;
    }

    protected override void OnUpdate()
    {
        foreach (var layer in _layers)
            (layer.CurrentTimeScale, layer.BaseSpeed) = (_currentTimeScale, new(_speed, 0));
        if (Speed == 0 || _image == null)
            return;
        var place = _image.Transform.LocalPosition;
        var x = place.X + Speed * Clock.Delta;
        _image.Transform.LocalPosition = place with { X = x > _halfWidth ? x - _width : x < -_halfWidth ? x + _width : x };
    }
}
