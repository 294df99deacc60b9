using Engine;

namespace Velmoran.UI;

/// <summary>A colour that markup calls by name.</summary>
public sealed class ColorData
{
    public string Name = "Color";
    public Color Color = Color.White;
}
