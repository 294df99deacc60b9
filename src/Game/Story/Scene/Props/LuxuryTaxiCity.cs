namespace Lumora.Story;

/// <summary>A skyline that passes a driving car. Scripts set its speed; to the left is forward.</summary>
public sealed class LuxuryTaxiCity : Component
{
    /// <summary>Repeats after its native width. Without it only the layers pass.</summary>
    [Stored] private Image? _image;
    /// <summary>What lies nearer or farther passes along, each at its own share of the speed.</summary>
    [Stored] private List<BaseScroller> _layers = [];

    private float _halfWidth, _width;
    private float _currentTimeScale = 1;
    private float _speed;
    private Tween? _tween;

    /// <summary>Units a second, with the episode's clock.</summary>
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
