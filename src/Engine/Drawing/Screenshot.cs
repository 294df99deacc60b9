using SkiaSharp;

namespace Engine;

/// <summary>What the player sees, as a picture.</summary>
public static class Screenshot
{
    /// <summary>Writes the frame that was just drawn as a PNG: call it after <see cref="Wait.EndOfFrame"/>. False without a GPU.</summary>
    public static bool Save(string file) => Save(file, Screen.Area);

    /// <summary>The whole window, with the bars beside the game.</summary>
    internal static bool SaveWindow(string file) => Save(file, Screen.Frame);

    private static bool Save(string file, PixelArea area)
    {
        if (Painter.Current.Gpu is not { } gpu)
            return false;
        using var picture = new SKBitmap(new SKImageInfo(area.Width, area.Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var (fromBelow, stride) = (new byte[area.Width * area.Height * 4], area.Width * 4);
        gpu.Read(0, area, fromBelow);
        for (var y = 0; y < area.Height; y++)
            fromBelow.AsSpan((area.Height - 1 - y) * stride, stride).CopyTo(picture.GetPixelSpan()[(y * picture.RowBytes)..]);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using var stream = File.Create(file);
        return picture.Encode(stream, SKEncodedImageFormat.Png, 100);
    }
}
