using System.Buffers.Binary;
using System.Text;
using SkiaSharp;
using Svg.Skia;

namespace Engine;

/// <summary>Draws a program's icon in all sizes in which a desktop shows it, in the format of Windows or of macOS.</summary>
internal static class IconFile
{
    private static readonly int[] WindowsSizes = [16, 20, 24, 32, 40, 48, 64, 256];
    /// <summary>The entries of the macOS file. Sizes that come twice are also used for half their size, on screens with small pixels.</summary>
    private static readonly (string Type, int Size)[] MacSizes =
        [("icp4", 16), ("icp5", 32), ("ic11", 32), ("ic12", 64), ("ic07", 128), ("ic13", 256), ("ic08", 256), ("ic14", 512), ("ic09", 512), ("ic10", 1024)];

    public static void Write(string drawing, string file)
    {
        using var svg = new SKSvg();
        var picture = svg.Load(drawing) ?? throw new InvalidDataException($"{drawing} shows nothing");
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        File.WriteAllBytes(file, Path.GetExtension(file) == ".icns" ? ForMac(picture) : ForWindows(picture));
    }

    private static byte[] ForWindows(SKPicture picture)
    {
        var pictures = Array.ConvertAll(WindowsSizes, size => Draw(picture, size));
        var content = new MemoryStream();
        using var writer = new BinaryWriter(content);
        foreach (var number in (short[])[0, 1, (short)pictures.Length])
            writer.Write(number);
        var place = 6 + 16 * pictures.Length;
        foreach (var (size, png) in WindowsSizes.Zip(pictures))
        {
            // 256 does not fit into a byte, and is written as 0.
            writer.Write([(byte)size, (byte)size, 0, 0]);
            writer.Write((short)1);
            writer.Write((short)32);
            writer.Write(png.Length);
            writer.Write(place);
            place += png.Length;
        }
        foreach (var png in pictures)
            writer.Write(png);
        return content.ToArray();
    }

    private static byte[] ForMac(SKPicture picture)
    {
        byte[] pictures = [.. MacSizes.SelectMany(entry => Chunk(entry.Type, Draw(picture, entry.Size)))];
        return Chunk("icns", pictures);
    }

    private static byte[] Chunk(string type, byte[] content)
    {
        var length = new byte[4];
        BinaryPrimitives.WriteInt32BigEndian(length, 8 + content.Length);
        return [.. Encoding.ASCII.GetBytes(type), .. length, .. content];
    }

    private static byte[] Draw(SKPicture picture, int size)
    {
        using var pixels = new SKBitmap(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(pixels);
        canvas.Scale(size / picture.CullRect.Width);
        canvas.DrawPicture(picture);
        canvas.Flush();
        using var png = pixels.Encode(SKEncodedImageFormat.Png, quality: 100);
        return png.ToArray();
    }
}
