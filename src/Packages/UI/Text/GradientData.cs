using Engine;

namespace Velmoran.UI;

public enum GradientDirection { Horizontal, Vertical }

/// <summary>Colours that run along or across a text and may move.</summary>
public sealed class GradientData
{
    public string Name = "NewGradient";
    public Gradient Gradient = new();
    public GradientDirection Direction;
    /// <summary>Whether a vertical gradient runs down each letter. Otherwise it gives each letter one colour.</summary>
    public bool SmoothGradient = true;
    /// <summary>How often the colours repeat within one letter size.</summary>
    public float GradientSpread = 0.1f;
    /// <summary>Where in the colours the gradient begins, from 0 to 1.</summary>
    public float ScrollSpeed;
    public bool Animated;
    public float AnimationSpeed = 1;

    public GradientData() { }

    public GradientData(GradientData other)
    {
        Name = other.Name;
        Gradient = new(other.Gradient.ColorKeys, other.Gradient.AlphaKeys, other.Gradient.Mode);
        Direction = other.Direction;
        SmoothGradient = other.SmoothGradient;
        GradientSpread = other.GradientSpread;
        ScrollSpeed = other.ScrollSpeed;
        Animated = other.Animated;
        AnimationSpeed = other.AnimationSpeed;
    }
}
