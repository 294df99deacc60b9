using System.Collections.Concurrent;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Engine;

/// <summary>One weight and slant of a font, real or imitated. Each face is read once for the whole program.</summary>
internal sealed class FontFace
{
    private static readonly ConcurrentDictionary<(string, FontStyle), FontFace> Faces = new();
    private static readonly ConcurrentDictionary<(int Character, bool Heavy, string Language), SKTypeface?> Substitutes = new();
    private static readonly ConcurrentDictionary<(string Family, bool Heavy), SKTypeface?> Opened = new();
    private static readonly Lazy<string[]> Families = new(SystemFamilies);

    // The first font in the alphabet is often a serif or a newspaper face, while these suit Open Sans.
    private static readonly string[] Preferred = ["Noto Sans Arabic", "Noto Sans Devanagari", "Noto Sans Symbols", "Noto Sans Symbols2"];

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

    /// <summary>The height of the font above the baseline, in letter sizes.</summary>
    public float Ascent { get; }
    /// <summary>The height of a line, in letter sizes.</summary>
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

    /// <summary>This face or, for a character that it lacks, the system's best one. Null when no font has the character.</summary>
    /// <param name="language">The language of the text. Chinese characters look different in Japan and Korea.</param>
    public FontFace? With(int character, string language)
    {
        if (Has(_typeface, character))
            return this;
        return Substitutes.GetOrAdd((character, _heavy, language), static key => FindSubstitute(key.Character, key.Heavy, key.Language)) is { } typeface
            ? Faces.GetOrAdd((typeface.FamilyName + typeface.FontWeight, _italic ? FontStyle.Italic : FontStyle.Normal), _ => new(typeface, false, _italic))
            : null;
    }

    /// <summary>The outline of a character or cluster, with y down from the baseline.</summary>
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
            // A mark that the face lacks takes no room beside its letter.
            if (shaped.Codepoints[i] == 0)
            {
                advance -= (i + 1 < shaped.Points.Length ? shaped.Points[i + 1].X : shaped.Width) - shaped.Points[i].X;
                continue;
            }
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

    // Some systems know the right font for a character. On the others, all installed fonts are tried.
    private static SKTypeface? FindSubstitute(int character, bool heavy, string language)
    {
        if (SKFontManager.Default.MatchCharacter(null, StyleOf(heavy), [language], character) is { } match && Has(match, character) && !IsColored(match.FamilyName))
            return match;
        string[] eastern = [language switch
        {
            "ja" => "Noto Sans CJK JP",
            "ko" => "Noto Sans CJK KR",
            _ => "Noto Sans CJK SC",
        }];
        foreach (var family in eastern.Concat(Families.Value))
            if (Open(family, heavy) is { } typeface && Has(typeface, character))
                return typeface;
        return null;
    }

    private static SKTypeface? Open(string family, bool heavy) =>
        Opened.GetOrAdd((family, heavy), static key => SKFontManager.Default.MatchFamily(key.Family, StyleOf(key.Heavy)));

    private static SKFontStyle StyleOf(bool heavy) => heavy ? SKFontStyle.Bold : SKFontStyle.Normal;

    // Colour fonts have no outlines. Emoji are drawn by <see cref="Emoji"/>.
    private static bool IsColored(string family) => family.Contains("Emoji");

    private static string[] SystemFamilies() =>
    [
        .. SKFontManager.Default.FontFamilies
            .Where(f => !IsColored(f))
            .OrderBy(f => Array.IndexOf(Preferred, f) is >= 0 and var rank ? rank : Preferred.Length)
            .ThenBy(f => !f.Contains("Sans"))
            .ThenBy(f => f.Contains("Mono"))
            .ThenBy(f => f, StringComparer.Ordinal),
    ];
}
