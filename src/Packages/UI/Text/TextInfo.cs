using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>One character on its way to the screen: its style from the markup, then its glyph, place and size.</summary>
public sealed class TextInfo
{
    /// <summary>The glyph, whose size is 0 until a font has drawn the character. Its style is that of the markup from the beginning.</summary>
    public Glyph CharacterInfo { get; set; }
    public ColorData? ColorData { get; set; }
    public GradientData? GradientData { get; set; }
    public QuadData? QuadData { get; set; }
    public ShadowData? ShadowData { get; set; }
    public OutlineData? OutlineData { get; set; }

    /// <summary>Where the character stands on the baseline of its line.</summary>
    public Vector3 Position { get; set; }

    /// <summary>The factor by which the markup changes the text's own size.</summary>
    public float SizeFactor { get; set; } = 1;
    /// <summary>The letter size in units, before the text was made to fit its box.</summary>
    public float FontSize { get; set; }
    /// <summary>The letter size in units, after the text was made to fit its box.</summary>
    public float? ScaledSize { get; set; }
    public float Size => ScaledSize ?? FontSize;

    /// <summary>Whether the character belongs to the glyph of an earlier one. It takes no room then and draws nothing.</summary>
    public bool IsJoined { get; set; }

    public Vector3 TopLeftVert => QuadData is { } quad ? Position + quad.TopLeftVert * Size : RelativePosition(CharacterInfo.MinX, CharacterInfo.MaxY);
    /// <summary>The upper right corner, where the character ends on its line.</summary>
    public Vector3 TopRightVert => QuadData is { } quad ? Position + quad.TopRightVert * Size : RelativePosition(CharacterInfo.MaxX, CharacterInfo.MaxY);

    /// <summary>Turns a place in the glyph's pixels into one in the text's units.</summary>
    public Vector3 RelativePosition(float x, float y) =>
        CharacterInfo.Size == 0 ? Position : Position + new Vector3(x, y, 0) * (Size / CharacterInfo.Size);

    /// <summary>Returns the way from this character to the next, in units. The first and the last character of a line end with their ink.</summary>
    public float Advance(float characterSpacing, int quality, bool isLast = false, bool beginningOfLine = false)
    {
        if (QuadData is { } quad)
            return quad.Width * Size;
        if (CharacterInfo.Size == 0 || IsJoined)
            return 0;

        var half = CharacterInfo.Width + (CharacterInfo.Advance - CharacterInfo.Width) / 2;
        var pixels = isLast ? half + characterSpacing : beginningOfLine ? half : CharacterInfo.Advance + characterSpacing;
        return pixels * Size / quality;
    }

    internal void CopyFrom(TextInfo other)
    {
        CharacterInfo = other.CharacterInfo;
        ColorData = other.ColorData;
        GradientData = other.GradientData;
        QuadData = other.QuadData;
        ShadowData = other.ShadowData;
        OutlineData = other.OutlineData;
        Position = other.Position;
        SizeFactor = other.SizeFactor;
        FontSize = other.FontSize;
        ScaledSize = other.ScaledSize;
        IsJoined = other.IsJoined;
    }

    internal void ClearStyle()
    {
        ColorData = null;
        GradientData = null;
        ShadowData = null;
        OutlineData = null;
        SizeFactor = 1;
    }
}
