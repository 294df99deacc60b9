using Engine.Desktop.OpenGl;
using SkiaSharp;

namespace Engine.Desktop;

/// <summary>
/// The picture that the window shows from its first moment until the game calls <see cref="Screen.EndLaunchPicture"/>. It looks like the first scene,
/// needs nothing of the engine, and is decoded while the window opens.
/// </summary>
public sealed class LaunchPicture
{
    public const string ShownLine = "[Start] The logo is drawn.";

    private readonly Task<SKBitmap?> _pixels;

    /// <summary>Begins to decode the picture. A file that is missing or no picture leaves the window empty.</summary>
    public LaunchPicture(string file) => _pixels = Task.Run(() =>
    {
        using var codec = SKCodec.Create(file);
        return codec is null ? null : SKBitmap.Decode(codec, new(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
    });

    public event Action? Shown;

    internal bool Show(Window window, GlGpu gpu)
    {
        using var pixels = _pixels.GetAwaiter().GetResult();
        if (pixels is null)
            return false;
        var (width, height) = window.PixelSize;
        gpu.Cover(Screen.AreaIn(width, height), pixels.GetPixelSpan(), pixels.Width, pixels.Height);
        window.Swap(isDrawn: true);
        Console.Error.WriteLine(ShownLine);
        Shown?.Invoke();
        return true;
    }
}
