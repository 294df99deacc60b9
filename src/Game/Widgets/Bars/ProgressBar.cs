namespace Lumora;

/// <summary>A bar that fills from 0 to 1.</summary>
public class ProgressBar : Component
{
    [Stored] private Image _progressImage = null!;
    [Stored] private bool _animated = true;
    [Stored] private float _duration = 0.5f;

    private float _value;
    private Tween? _filling;

    public float Duration => _duration;

    public virtual float Value { get => _value; set => SetValue(value, _animated); }

    public virtual void SetValue(float value, bool animated)
    {
        var previous = _value;
        _value = value.Clamp01();
        _filling?.Kill();
        if (animated)
            _filling = _progressImage.DOFillAmount(previous, _value, _duration);
        else
            _progressImage.FillAmount = _value;
    }
}
