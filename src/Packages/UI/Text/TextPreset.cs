using Engine;

namespace Velmoran.UI;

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
