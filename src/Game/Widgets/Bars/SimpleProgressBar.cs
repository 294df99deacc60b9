namespace Lumora;

/// <summary>A bar that consists of a single stretched sprite.</summary>
public sealed class SimpleProgressBar : Component
{
    [Stored] private SpriteRenderer _sprite = null!;
    [Stored] private float _width;

    private float _value;

    /// <summary>The width of the full bar. If the template does not set it, it is the width that the sprite had at first.</summary>
    public float Width => _width > 0 ? _width : _width = _sprite.Size.X;

    public float Value
    {
        get => _value;
        set
        {
            KillTweens();
            ApplyValue(value);
        }
    }

    public void ApplyValue(float value)
    {
        _value = value.Clamp01();
        _sprite.Size = _sprite.Size with { X = _value * Width };
    }

    public Tween DoValue(float to, float duration)
    {
        KillTweens();
        return Tween.Float(() => _value, ApplyValue, to, duration).BindTo(this);
    }
}
