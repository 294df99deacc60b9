using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Engine;

[Flags]
public enum FontStyle { Normal = 0, Bold = 1, Italic = 2 }

/// <summary>One rasterised character. Its rectangle and advance are in whole pixels at <see cref="Size"/>, with y up from the baseline.</summary>
public readonly record struct Glyph(int Size, FontStyle Style, int MinX, int MinY, int MaxX, int MaxY, int Advance, int Width, Rect Uv)
{
    /// <summary>
    /// The glyph with a rim of one empty pixel, for drawing: a quad that ends exactly with the ink cuts off the soft edge. A blank character stays
    /// empty.
    /// </summary>
    public Glyph WithRim()
    {
        if (MaxX <= MinX || MaxY <= MinY)
            return this;
        var (u, v) = (Uv.Width / (MaxX - MinX), Uv.Height / (MaxY - MinY));
        return this with
        {
            MinX = MinX - 1,
            MinY = MinY - 1,
            MaxX = MaxX + 1,
            MaxY = MaxY + 1,
            Uv = new(Uv.X - u, Uv.Y - v, Uv.Width + 2 * u, Uv.Height + 2 * v),
        };
    }
}

/// <summary>
/// A font, which draws its characters into one growing atlas when they are asked for. Scripts that it lacks come from the system's fonts.
/// </summary>
public sealed class Font : EngineObject
{
    /// <summary>The distance by which a swollen letter reaches beyond the plain one on each side, in letter sizes.</summary>
    public const float Swelling = 0.045f;

    private const int LargestSize = 512, FirstCluster = char.MaxValue + 1;

    private readonly FontFace[] _faces = new FontFace[4];
    private readonly Dictionary<long, Drawn?> _glyphs = [];
    private readonly Dictionary<string, int> _clusters = [];
    private int _generation;

    private Font(string name)
    {
        Name = name;
        for (var i = 0; i < _faces.Length; i++)
            _faces[i] = FontFace.Of(name, (FontStyle)i);
    }

    /// <summary>The folder of the fonts that ship with the program. Assets mention them by file name.</summary>
    internal static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "Fonts");

    /// <summary>The texture with the characters of all fonts. It has one byte a pixel, which every channel reads.</summary>
    public static Texture Atlas => GlyphAtlas.Current;

    /// <summary>
    /// Raised when the atlas has grown, so that texts must take their coordinates anew. It comes at most once a frame, and never inside a request for
    /// a glyph.
    /// </summary>
    public static event Action Rebuilt
    {
        add => GlyphAtlas.Current.Rebuilt += value;
        remove
        {
            if (Game.IsRunning)
                GlyphAtlas.Current.Rebuilt -= value;
        }
    }

    /// <summary>Opens the font file that lies beside the program under the given name, such as "OpenSans-Bold". Null when there is none.</summary>
    internal static Font? Open(string name) => FontFace.Exists(name) ? new(name) : null;

    /// <summary>The language of the texts, such as "ja". Chinese characters have another shape in Japan and Korea.</summary>
    public static string Language { get => GlyphAtlas.Current.Language; set => GlyphAtlas.Current.Language = value; }

    /// <summary>The height of a line in pixels, at the given letter size.</summary>
    public float LineHeight(int size) => _faces[0].LineHeight * size;
    public float Ascent(int size) => _faces[0].Ascent * size;

    /// <summary>Finds the glyph of one character, or of a cluster that makes one glyph. Returns false when no font on this machine has it.</summary>
    public bool TryGetGlyph(ReadOnlySpan<char> character, int size, FontStyle style, out Glyph glyph) => TryGetGlyph(character, size, style, false, out glyph);

    /// <summary>Finds a thicker form of the glyph with round corners, which stands behind the plain one.</summary>
    public bool TryGetSwollenGlyph(ReadOnlySpan<char> character, int size, FontStyle style, out Glyph glyph) => TryGetGlyph(character, size, style, true, out glyph);

    private bool TryGetGlyph(ReadOnlySpan<char> character, int size, FontStyle style, bool isSwollen, out Glyph glyph)
    {
        glyph = default;
        if (character.IsEmpty)
            return false;

        var atlas = GlyphAtlas.Current;
        if (_generation != atlas.Generation)
        {
            _glyphs.Clear();
            _generation = atlas.Generation;
        }

        size = Math.Clamp(size, 1, LargestSize);
        var key = (long)(character.Length == 1 ? character[0] : Cluster(character)) << 32 | (long)size << 3 | (isSwollen ? 4L : 0) | (long)style;
        if (!_glyphs.TryGetValue(key, out var drawn))
        {
            drawn = Draw(character, size, style, isSwollen, atlas);
            // Making room may have emptied the atlas, and then the glyphs remembered here are lost.
            if (_generation != atlas.Generation)
                _glyphs.Clear();
            _generation = atlas.Generation;
            _glyphs.Add(key, drawn);
        }
        if (drawn is not { } found)
            return false;
        glyph = found.Glyph with { Uv = atlas.UvOf(found.Place) };
        return true;
    }

    /// <summary>
    /// Draws an emoji, which may take many characters, in its own colours on a square of the given size. Null when this machine cannot draw it.
    /// </summary>
    public static Texture? DrawEmoji(string text, int size)
    {
        if (Emoji.Draw(text, size) is not { } pixels)
            return null;
        var texture = new Texture(size, size) { Name = text };
        texture.SetPixels(pixels);
        return texture;
    }

    /// <summary>
    /// The number of characters from the start that make one glyph, such as an accented letter, a syllable in Hindi or a surrogate pair.
    /// </summary>
    public static int ClusterLength(ReadOnlySpan<char> text)
    {
        // No character below this one joins the letter before it, which settles nearly every text.
        if (text.Length < 2 || text[1] < '\u0300')
            return Math.Min(1, text.Length);
        var length = StringInfo.GetNextTextElementLength(text);
        while (length < text.Length && IsVirama(text[length - 1]) && IsDevanagari(text[length]))
            length += StringInfo.GetNextTextElementLength(text[length..]);
        return length;

        static bool IsDevanagari(char c) => c is >= '\u0900' and <= '\u097F';
        static bool IsVirama(char c) => c is '\u094D';
    }

    private int Cluster(ReadOnlySpan<char> text)
    {
        var known = _clusters.GetAlternateLookup<ReadOnlySpan<char>>();
        if (known.TryGetValue(text, out var id))
            return id;
        id = FirstCluster + _clusters.Count;
        _clusters.Add(text.ToString(), id);
        return id;
    }

    private Drawn? Draw(ReadOnlySpan<char> character, int size, FontStyle style, bool isSwollen, GlyphAtlas atlas)
    {
        if (Rune.DecodeFromUtf16(character, out var first, out _) != System.Buffers.OperationStatus.Done
            || Rune.GetUnicodeCategory(first) is UnicodeCategory.Control or UnicodeCategory.Format)
            return null;
        if (_faces[(int)style].With(first.Value, atlas.Language) is not { } face)
            return null;

        // The whole numbers belong to the plain size. Only the drawing is finer in large windows.
        using var plain = face.Outline(character, size, out var advance);
        using var swollen = isSwollen ? Swell(plain, size) : null;
        var outline = swollen ?? plain;
        var ink = outline.TightBounds;
        var (minX, maxX) = ((int)MathF.Floor(ink.Left), (int)MathF.Ceiling(ink.Right));
        var (minY, maxY) = ((int)MathF.Floor(-ink.Bottom), (int)MathF.Ceiling(-ink.Top));
        if (outline.IsEmpty)
            (minX, maxX, minY, maxY) = (0, 0, 0, 0);
        if (atlas.Draw(outline, minX, minY, maxX, maxY) is not { } place)
            return null;
        return new(new(size, style, minX, minY, maxX, maxY, (int)MathF.Round(advance), maxX - minX, default), place);
    }

    private static SKPath Swell(SKPath letter, int size)
    {
        using var brush = new SKPaint { Style = SKPaintStyle.StrokeAndFill, StrokeWidth = 2 * Swelling * size, StrokeJoin = SKStrokeJoin.Round };
        return brush.GetFillPath(letter) ?? new SKPath();
    }

    private readonly record struct Drawn(Glyph Glyph, SKRectI Place);
}
