namespace Lumora;

/// <summary>The duration and the delay of an animation in one direction, in seconds.</summary>
public abstract class TimedParams
{
    [Stored] private protected float _duration = 0.3f;
    [Stored] private protected float _delay;

    public float Duration => _duration;
    public float Delay => _delay;
}

public abstract class EasedParams : TimedParams
{
    [Stored] private protected Ease _ease = Eases.Linear;

    public Ease Ease => _ease;
}

public abstract class ColorParams : EasedParams
{
    [Stored] private Color _color = Color.White;

    public Color Color => _color;
}
