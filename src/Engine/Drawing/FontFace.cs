using System.Collections.Concurrent;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Engine;

/// <summary>One weight and slant of a font, real or imitated. Faces are read once for the whole program.</summary>
internal sealed class FontFace
{
    private static readonly ConcurrentDictionary<(string, FontStyle), FontFace> Faces = new();
    private static readonly ConcurrentDictionary<(int, bool), SKTypeface?> Substitutes = new();
    private static readonly Lazy<string[]> Families = new(SystemFamilies);

    // What the system offers for a script is often a serif or a newspaper face; these suit Open Sans.
    private static readonly string[] Preferred = ["Noto Sans CJK SC", "Noto Sans Arabic", "Noto Sans Devanagari", "Noto Sans Symbols", "Noto Sans Symbols2"];

    private readonly SKTypeface _typeface;
    private readonly bool _embolden, _slant, _heavy, _italic;
    private SKShaper? _shaper;

    private FontFace(SKTypeface typeface, bool embolden, bool slant)
    {
        (_typeface, _embolden, _slant) = (typeface, embolden, slant);
        _italic = slant || typeface.FontSlant != SKFontStyleSlant.Upright;
        _heavy = embolden || typeface.FontWeight >= (int)SKFontStyleWeight.SemiBold;
        using var font = new SKFont(typeface, 1000);
        var metrics = font.Metrics;
        Ascent = -metrics.Ascent / 1000;
        LineHeight = (metrics.Descent - metrics.Ascent + metrics.Leading) / 1000;
    }

    /// <summary>In ems.</summary>
    public float Ascent { get; }
    public float LineHeight { get; }

    public static bool Exists(string name) => File.Exists(PathOf(name));

    public static FontFace Of(string name, FontStyle style) => Faces.GetOrAdd((name, style), static key =>
    {
        var (name, style) = key;
        var (bold, italic) = (style.HasFlag(FontStyle.Bold), style.HasFlag(FontStyle.Italic));
        var upright = bold ? Bolder(name) : name;
        var real = italic ? Slanted(upright) : upright;
        if (Exists(real))
            return new(SKTypeface.FromFile(PathOf(real)), false, false);
        return Exists(upright)
            ? new(SKTypeface.FromFile(PathOf(upright)), false, italic)
            : new(SKTypeface.FromFile(PathOf(name)), bold, italic);
    });

    /// <summary>This face, or the system's best one for a character that it lacks.</summary>
    public FontFace? With(int character)
    {
        if (Has(_typeface, character))
            return this;
        return Substitutes.GetOrAdd((character, _heavy), static key => FindSubstitute(key.Item1, key.Item2)) is { } typeface
            ? Faces.GetOrAdd((typeface.FamilyName + typeface.FontWeight, _italic ? FontStyle.Italic : FontStyle.Normal), _ => new(typeface, false, _italic))
            : null;
    }

    /// <summary>The outline of a character or cluster, y down from the baseline.</summary>
    public SKPath Outline(ReadOnlySpan<char> text, int size, out float advance)
    {
        using var font = new SKFont(_typeface, size) { Embolden = _embolden, SkewX = _slant ? -0.2f : 0, Hinting = SKFontHinting.None, Subpixel = true };
        if (text.Length == 1)
        {
            var glyph = font.GetGlyph(text[0]);
            advance = font.GetGlyphWidths([glyph])[0];
            return font.GetGlyphPath(glyph) ?? new SKPath();
        }

        var shaped = (_shaper ??= new(_typeface)).Shape(text.ToString(), font);
        advance = shaped.Width;
        using var all = new SKPathBuilder();
        for (var i = 0; i < shaped.Codepoints.Length; i++)
        {
            using var part = font.GetGlyphPath((ushort)shaped.Codepoints[i]);
            if (part is not null)
                all.AddPath(part, shaped.Points[i].X, shaped.Points[i].Y);
        }
        return all.Detach();
    }

    private static bool Has(SKTypeface typeface, int character)
    {
        using var font = new SKFont(typeface);
        return font.ContainsGlyph(character);
    }

    private static string PathOf(string name) => Path.Combine(Font.Folder, Path.GetFileName(name) + ".ttf");

    private static string Bolder(string name)
    {
        var (family, weight) = Split(name);
        return family + (weight is "Light" or "Regular" or "Medium" ? "-Bold" : "-ExtraBold");
    }

    private static string Slanted(string name)
    {
        var (family, weight) = Split(name);
        return $"{family}-{(weight == "Regular" ? "" : weight)}Italic";
    }

    private static (string Family, string Weight) Split(string name)
    {
        var dash = name.LastIndexOf('-');
        return dash < 0 ? (name, "Regular") : (name[..dash], name[(dash + 1)..]);
    }

    private static SKTypeface? FindSubstitute(int character, bool heavy)
    {
        var style = heavy ? SKFontStyle.Bold : SKFontStyle.Normal;
        foreach (var family in Families.Value)
            if (SKFontManager.Default.MatchFamily(family, style) is { } typeface && Has(typeface, character))
                return typeface;
        return SKFontManager.Default.MatchCharacter(null, style, null, character) is { } match && Has(match, character) ? match : null;
    }

    // Colour fonts have no outlines; emoji are drawn elsewhere.
    private static string[] SystemFamilies() =>
    [
        .. SKFontManager.Default.FontFamilies
            .Where(f => !f.Contains("Emoji"))
            .OrderBy(f => Array.IndexOf(Preferred, f) is >= 0 and var rank ? rank : Preferred.Length)
            .ThenBy(f => !f.Contains("Sans"))
            .ThenBy(f => f.Contains("Mono"))
            .ThenBy(f => f, StringComparer.Ordinal),
    ];
}
