using Engine;

namespace Velmoran.UI;

public static class ColorExtensions
{
    /// <summary>Returns the colour with another alpha.</summary>
    public static Color A(this Color color, float a) => color with { A = a };
    /// <inheritdoc cref="A(Color, float)"/>
    public static Color32 A(this Color32 color, byte a) => color with { A = a };
}
