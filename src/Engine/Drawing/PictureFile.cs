using System.Buffers;
using System.Globalization;
using System.IO.Compression;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Xml;
using SkiaSharp;
using Svg.Skia;

namespace Engine;

/// <summary>The measures that the file of a drawing states: its size in pixels, and how it is shown.</summary>
internal readonly record struct PictureMeasures(Vector2 Size, float PixelsPerUnit, Vector2 Pivot, Vector4 Border, Vector4 Padding, bool Repeats);

/// <summary>
/// Reads an SVG file, or what publishing makes of it: a file of the same name with the measures and the finished drawing. That is drawn twice as fast
/// and leaves next to no garbage, while reading an SVG file leaves half a megabyte.
/// </summary>
internal static class PictureFile
{
    private const float LargestSide = 4096;

    /// <summary>Settings with which an SVG file can neither open other files nor ask the network, because pictures can come from a server.</summary>
    private static readonly Svg.Model.SvgParameters ItselfOnly = new(null, null, null, new() { ExternalResources = Svg.SvgExternalResourcePolicy.SameDocumentAndDataOnly });

    /// <summary>The first bytes of a compiled file. No SVG file begins with them.</summary>
    private static ReadOnlySpan<byte> Mark => "\0picture"u8;
    private static int HeadLength => Mark.Length + Unsafe.SizeOf<Head>();

    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct Head(PictureMeasures Measures, int Length);

    /// <summary>Compiles an SVG file. One that cannot be drawn stays as it is, and is reported when the game needs it.</summary>
    public static byte[] Compile(byte[] svg)
    {
        PictureMeasures measures;
        try
        {
            measures = MeasuresOfSvg(svg);
        }
        catch (Exception e) when (e is XmlException or FormatException)
        {
            return svg;
        }
        using var drawn = new SKSvg();
        if (drawn.Load(new MemoryStream(svg), ItselfOnly) is not { CullRect.IsEmpty: false } picture)
            return svg;

        using var drawing = picture.Serialize();
        var packed = new byte[BrotliEncoder.GetMaxCompressedLength((int)drawing.Size)];
        if (!BrotliEncoder.TryCompress(drawing.AsSpan(), packed, out var length, quality: 9, window: 22))
            return svg;
        var head = new Head(measures, (int)drawing.Size);
        return [.. Mark, .. MemoryMarshal.AsBytes(new ReadOnlySpan<Head>(in head)), .. packed.AsSpan(0, length)];
    }

    /// <summary>Reads the measures of a picture. Throws when the file cannot be read or makes no sense.</summary>
    /// <param name="isShipped">Whether the file ships with the program. No other file is taken for a compiled one.</param>
    public static PictureMeasures ReadMeasures(byte[] file, bool isShipped) => isShipped && IsCompiled(file) ? HeadOf(file).Measures : MeasuresOfSvg(file);

    /// <summary>Draws the picture in the given size from the canvas's upper left. Returns false when there is nothing to draw.</summary>
    /// <inheritdoc cref="ReadMeasures"/>
    public static bool Draw(Stream file, bool isShipped, Vector2 size, SKCanvas canvas)
    {
        var bytes = ArrayPool<byte>.Shared.Rent((int)file.Length);
        try
        {
            var content = bytes.AsSpan(0, (int)file.Length);
            file.ReadExactly(content);
            if (isShipped && IsCompiled(content))
            {
                using var picture = Unpack(content);
                return Draw(picture, size, canvas);
            }
            using var svg = new SKSvg();
            return Draw(svg.Load(new MemoryStream(bytes, 0, content.Length), ItselfOnly), size, canvas);
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(bytes);
        }
    }

    private static bool Draw(SKPicture? picture, Vector2 size, SKCanvas canvas)
    {
        if (picture is not { CullRect: { Width: > 0, Height: > 0 } box })
            return false;
        canvas.Scale(size.X / box.Width, size.Y / box.Height);
        canvas.Translate(-box.Left, -box.Top);
        canvas.DrawPicture(picture);
        return true;
    }

    private static bool IsCompiled(ReadOnlySpan<byte> file) => file.StartsWith(Mark);

    private static Head HeadOf(ReadOnlySpan<byte> file) =>
        file.Length > HeadLength ? MemoryMarshal.Read<Head>(file[Mark.Length..]) : throw new FormatException("it is cut off");

    private static SKPicture Unpack(ReadOnlySpan<byte> file)
    {
        var length = HeadOf(file).Length;
        var drawing = ArrayPool<byte>.Shared.Rent(length);
        try
        {
            if (!BrotliDecoder.TryDecompress(file[HeadLength..], drawing, out var written) || written != length)
                throw new FormatException("it is damaged");
            return SKPicture.Deserialize(drawing.AsSpan(0, length)) ?? throw new FormatException("it is from another version");
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(drawing);
        }
    }

    private static PictureMeasures MeasuresOfSvg(byte[] svg)
    {
        using var xml = XmlReader.Create(new MemoryStream(svg), new() { DtdProcessing = DtdProcessing.Ignore, XmlResolver = null });
        if (xml.MoveToContent() != XmlNodeType.Element || xml.LocalName != "svg")
            throw new FormatException("it is no SVG file");

        var box = Numbers(xml, "viewBox", 4);
        Vector2 size = new(Length(xml, "width") ?? box?[2] ?? 0, Length(xml, "height") ?? box?[3] ?? 0);
        if (!(size.X > 0 && size.Y > 0 && size.X <= LargestSide && size.Y <= LargestSide))
            throw new FormatException($"its size is {size.X} × {size.Y}");
        return new(
            size,
            Numbers(xml, "data-pixels-per-unit", 1) is [> 0 and var perUnit] ? perUnit : 40,
            Numbers(xml, "data-pivot", 2) is [var x, var y] ? new(x, y) : size / 2,
            Numbers(xml, "data-border", 4) is { } border ? new(border) : default,
            Numbers(xml, "data-padding", 4) is { } padding ? new(padding) : default,
            xml.GetAttribute("data-wrap") == "repeat");
    }

    private static float? Length(XmlReader xml, string attribute)
    {
        var text = xml.GetAttribute(attribute);
        if (text is null || text.EndsWith('%'))
            return null;
        return float.Parse(text.EndsWith("px") ? text[..^2] : text, CultureInfo.InvariantCulture);
    }

    private static float[]? Numbers(XmlReader xml, string attribute, int count)
    {
        if (xml.GetAttribute(attribute) is not { } text)
            return null;
        var numbers = text.Split([' ', ',', '\n'], StringSplitOptions.RemoveEmptyEntries).Select(n => float.Parse(n, CultureInfo.InvariantCulture)).ToArray();
        return numbers.Length == count ? numbers : throw new FormatException($"{attribute} wants {count} numbers, not \"{text}\"");
    }
}
