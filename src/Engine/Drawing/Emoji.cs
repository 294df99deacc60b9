/*
 * Turns a text into one square picture in the system's colour font. Draw shapes the text into
 * glyphs, measures the box around them, then scales that box to fit a bitmap and copies out the
 * pixels. The face and its shaper are looked up on first use and kept, even when no face was
 * found.
 */
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Engine;

/// <summary>Draws emoji with the system's colour font, which joins the parts of a family or a flag.</summary>
internal static class Emoji
{
    private static readonly string[] Families = ["Noto Color Emoji", "Apple Color Emoji", "Segoe UI Emoji"];
    private static readonly Lazy<SKTypeface?> Face = new(FindFace);
    /// <summary>
    /// Draw reads this only after it has found a face, so the value is not null here.
    /// </summary>
    private static readonly Lazy<SKShaper> Shaper = new(static () => new(Face.Value!));

    /// <summary>Draws an emoji as a square of the given side, with rows from the bottom up. Null when a part of the text has no picture.</summary>
    public static Color32[]? Draw(string text, int side)
    {
        if (Face.Value is not { } face || side <= 0)
            return null;
        using var font = new SKFont(face, side) { Subpixel = true };
        var shaped = Shaper.Value.Shape(text, font);
        // Shaping yields glyph numbers rather than characters, and 0 stands for a glyph that the
        // font lacks.
        if (shaped.Codepoints.Length == 0 || shaped.Codepoints.Contains(0u))
            return null;

        var glyphs = Array.ConvertAll(shaped.Codepoints, static c => (ushort)c);
        font.GetGlyphWidths(glyphs, out var boxes);
        var box = SKRect.Empty;
        for (var i = 0; i < boxes.Length; i++)
            box.Union(SKRect.Create(boxes[i].Left + shaped.Points[i].X, boxes[i].Top + shaped.Points[i].Y, boxes[i].Width, boxes[i].Height));
        if (box.Width <= 0 || box.Height <= 0)
            return null;

        using var bitmap = new SKBitmap(new SKImageInfo(side, side, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using var blob = new SKTextBlobBuilder();
        blob.AddPositionedRun(glyphs, font, shaped.Points);
        using (var run = blob.Build())
        using (var canvas = new SKCanvas(bitmap))
        using (var paint = new SKPaint { IsAntialias = true })
        {
            // The longer side fills the square: a box of 120 by 60 at side 64 becomes 64 by 32,
            // centred. The negative height puts the bottom row first.
            var scale = side / Math.Max(box.Width, box.Height);
            canvas.Clear(SKColors.Transparent);
            canvas.Translate(side / 2f, side / 2f);
            canvas.Scale(scale, -scale);
            canvas.Translate(-box.MidX, -box.MidY);
            canvas.DrawText(run, 0, 0, paint);
        }
        // The copy outlives the bitmap, which is disposed on return.
        return System.Runtime.InteropServices.MemoryMarshal.Cast<byte, Color32>(bitmap.GetPixelSpan()).ToArray();
    }

    private static SKTypeface? FindFace()
    {
        foreach (var family in Families)
            if (SKFontManager.Default.MatchFamily(family) is { } face && face.FamilyName == family)
                return face;
        return null;
    }
}
