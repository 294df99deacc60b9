using SkiaSharp;

namespace Engine;

/// <summary>What the player sees, as a picture.</summary>
public static class Screenshot
{
    /// <summary>Writes the frame that was just drawn as a PNG: call it after <see cref="Wait.EndOfFrame"/>. False without a GPU.</summary>
    public static bool Save(string file)
    {
        if (Game.Current.Options.Gpu is not { } gpu)
            return false;
        var area = Screen.Area;
        var stride = area.Width * 4;
        var fromBelow = new byte[stride * area.Height];
        gpu.Read(0, area, fromBelow);

        using var picture = new SKBitmap(new SKImageInfo(area.Width, area.Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        for (var y = 0; y < area.Height; y++)
            System.Runtime.InteropServices.Marshal.Copy(fromBelow, (area.Height - 1 - y) * stride, picture.GetAddress(0, y), stride);
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        using var stream = File.Create(file);
        return picture.Encode(stream, SKEncodedImageFormat.Png, 100);
    }
}
