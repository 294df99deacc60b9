using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>One character on its way to the screen: its style from the markup, then its glyph, place and size.</summary>
public sealed class TextInfo
{
    /// <summary>Its size is 0 until a font has drawn the character. The style is that of the markup from the beginning.</summary>
    public Glyph CharacterInfo { get; set; }
    public ColorData? ColorData { get; set; }
    public GradientData? GradientData { get; set; }
    public QuadData? QuadData { get; set; }
    public ShadowData? ShadowData { get; set; }
    public OutlineData? OutlineData { get; set; }

    /// <summary>Where it stands on its line's baseline.</summary>
    public Vector3 Position { get; set; }

    /// <summary>What the markup makes of the text's own size.</summary>
    public float SizeFactor { get; set; } = 1;
    /// <summary>In units, before the text was made to fit its box.</summary>
    public float FontSize { get; set; }
    /// <summary>The same after it was made to fit.</summary>
    public float? ScaledSize { get; set; }
    public float Size => ScaledSize ?? FontSize;

    /// <summary>Belongs to the glyph of an earlier character: it takes no room and draws nothing.</summary>
    public bool IsJoined { get; set; }

    public Vector3 TopLeftVert => RelativePosition(CharacterInfo.MinX, CharacterInfo.MaxY);
    public Vector3 TopRightVert => QuadData is { } quad ? Position + quad.TopRightVert * Size : RelativePosition(CharacterInfo.MaxX, CharacterInfo.MaxY);
    public Vector3 BottomRightVert => RelativePosition(CharacterInfo.MaxX, CharacterInfo.MinY);
    public Vector3 BottomLeftVert => RelativePosition(CharacterInfo.MinX, CharacterInfo.MinY);

    /// <summary>From the glyph's pixels to the text's units.</summary>
    public Vector3 RelativePosition(float x, float y) =>
        CharacterInfo.Size == 0 ? Position : Position + new Vector3(x, y, 0) * (Size / CharacterInfo.Size);

    /// <summary>How far the next character stands from this one. The first and the last of a line end with their ink.</summary>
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

/// <summary>Characters with their records. It is filled anew for each text and keeps what it once made.</summary>
internal sealed class TextRun
{
    private readonly List<TextInfo> _records = [];
    private char[] _characters = new char[16];

    public int Count { get; private set; }
    public ReadOnlySpan<char> Characters => _characters.AsSpan(0, Count);
    public TextInfo this[int index] => _records[index];

    public void Clear() => Count = 0;

    public TextInfo Add(char character, TextInfo style)
    {
        if (Count == _characters.Length)
            Array.Resize(ref _characters, Count * 2);
        if (Count == _records.Count)
            _records.Add(new());
        _characters[Count] = character;
        var record = _records[Count++];
        record.CopyFrom(style);
        return record;
    }

    /// <summary>Ends a line, in the size of the character that stood there.</summary>
    public void AddLineFeed(TextInfo style)
    {
        var record = Add('\n', style);
        record.CharacterInfo = new() { Style = style.CharacterInfo.Style };
        record.QuadData = null;
        record.IsJoined = false;
    }
}
