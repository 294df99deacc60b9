using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>A colour that markup calls by name.</summary>
public sealed class ColorData
{
    public string Name = "Color";
    public Color Color = Color.White;
}

public enum GradientDirection { Horizontal, Vertical }

/// <summary>Colours along or across a text, standing or moving.</summary>
public sealed class GradientData
{
    public string Name = "NewGradient";
    public Gradient Gradient = new();
    public GradientDirection Direction;
    /// <summary>Runs down each letter. Without it a vertical gradient gives each letter one colour.</summary>
    public bool SmoothGradient = true;
    /// <summary>How often the colours pass within one letter size.</summary>
    public float GradientSpread = 0.1f;
    /// <summary>Where in the colours it begins.</summary>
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

public sealed class ShadowData
{
    public Color Color = Color.Black;
    public Vector2 Offset = new(0.04f, -0.04f);
}

public sealed class OutlineData
{
    public Color Color = Color.Black;
    public float Offset = 0.025f;
    /// <summary>Shifts the whole outline. Its z keeps it behind the letters.</summary>
    public Vector3 Position = new(0, 0, 0.02f);
}

/// <summary>A look that markup calls by name, such as that of titles.</summary>
public sealed class TextPreset
{
    public string Name = "Text preset";
    public float Scale = 1;
    public bool IsGradient;
    public GradientData? GradientData;
    public Color Color = Color.Clear;
    public bool IsShadow;
    public ShadowData? Shadow;
    public bool IsOutline;
    public OutlineData? Outline;
}

/// <summary>How emoji stand in a text, in letter sizes.</summary>
public sealed class EmojisData
{
    public Vector2 Size = Vector2.One;
    public Vector3 Offset;
}
