/*
 * Checks that a drawing compiled by PictureFile keeps the measures and pixels of its SVG source,
 * and that damaged or foreign files are refused. Both tests start from the one SVG in Drawing.
 * PixelsOf draws a file into a bitmap and returns its bytes, so that two forms can be compared
 * exactly.
 */
using System.Numerics;
using System.Text;
using SkiaSharp;

namespace Engine.Tests;

public class PictureFileTests
{
    /// <summary>
    /// The same width and height as the view box of the drawing, so one unit is one pixel.
    /// </summary>
    private static readonly Vector2 Size = new(120, 80);

    /// <summary>A drawing with all that ours use: gradients, a clip, a blur, opacity and a view box that does not begin at 0.</summary>
    private static readonly byte[] Drawing = Encoding.UTF8.GetBytes("""
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="10 5 120 80" data-pixels-per-unit="128" data-pivot="60,4" data-border="1,2,3,4" data-padding="5,6,7,8" data-wrap="repeat">
        <defs><linearGradient id="a" x2="1"><stop offset="0" stop-color="#F00" stop-opacity="0.5"/><stop offset="1" stop-color="#00F"/></linearGradient>
        <radialGradient id="b"><stop offset="0" stop-color="#FFF"/><stop offset="1" stop-color="#0A0"/></radialGradient>
        <clipPath id="c"><rect x="20" y="10" width="80" height="60" rx="9"/></clipPath><filter id="f"><feGaussianBlur stdDeviation="3"/></filter></defs>
        <g clip-path="url(#c)" transform="rotate(4)"><path d="M10 10H130Q90 90 20 70Z" fill="url(#a)" stroke="#333" stroke-width="3"/></g>
        <ellipse cx="70" cy="40" rx="22" ry="14" fill="url(#b)" opacity="0.6"/><circle cx="100" cy="60" r="9" filter="url(#f)"/></svg>
        """);

    [Test]
    public void ACompiledDrawingHasTheMeasuresAndThePixelsOfItsFile()
    {
        var compiled = PictureFile.Compile(Drawing);
        // Compile hands back its input when it cannot read it, as the other test shows. Without
        // this line the checks below could compare the file with itself.
        Assert.That(compiled, Is.Not.EqualTo(Drawing));
        Assert.That(PictureFile.ReadMeasures(compiled, isShipped: true), Is.EqualTo(PictureFile.ReadMeasures(Drawing, isShipped: true)));
        Assert.That(PixelsOf(compiled), Is.EqualTo(PixelsOf(Drawing)));
    }

    [Test]
    public void OnlyAWholeFileOfTheGameItselfCountsAsCompiled()
    {
        var compiled = PictureFile.Compile(Drawing);
        // The same bytes that pass as a shipped file must be refused when they come from
        // elsewhere.
        Assert.That(() => PictureFile.ReadMeasures(compiled, isShipped: false), Throws.Exception);
        Assert.That(() => PixelsOf(compiled, isShipped: false), Throws.Exception);
        // Cut off at the end or right after the beginning, a compiled file must fail with a
        // FormatException and not draw a part of itself.
        Assert.That(() => PixelsOf(compiled[..^9]), Throws.TypeOf<FormatException>());
        Assert.That(() => PictureFile.ReadMeasures(compiled[..20], isShipped: true), Throws.TypeOf<FormatException>());
        // Forty bytes end inside the first tag. Compile does not throw on them but returns them
        // unchanged.
        byte[] torn = [.. Drawing.AsSpan(0, 40)];
        Assert.That(PictureFile.Compile(torn), Is.EqualTo(torn));
    }

    private static byte[] PixelsOf(byte[] file, bool isShipped = true)
    {
        using var bitmap = new SKBitmap(new SKImageInfo((int)Size.X, (int)Size.Y));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        Assert.That(PictureFile.Draw(new MemoryStream(file), isShipped, Size, canvas));
        // Copied, because the span points into the bitmap's memory, which is freed on return.
        return bitmap.GetPixelSpan().ToArray();
    }
}
