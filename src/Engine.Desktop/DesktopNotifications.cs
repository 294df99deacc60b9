using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Shows messages beside the desktop's clock. They come while the program runs, even minimised, and not after its end.</summary>
internal sealed unsafe partial class DesktopNotifications : LocalNotifications
{
    private const int PictureSize = 128;

    private readonly Dictionary<int, uint> _systemIds = [];
    private bool _isSupported, _isLackTold;

    /// <summary>Whether the system shows notifications. Until it does, it is asked each time, because its service can start after the game.</summary>
    public override bool IsSupported => _isSupported || (_isSupported = SDL_RequestNotificationPermission() != 0);

    protected override bool Show(int id, LocalNotification notification)
    {
        Hide(id);
        var shown = IsSupported ? Send(notification) : 0;
        if (shown != 0)
        {
            _systemIds[id] = shown;
            return true;
        }
        if (!_isLackTold)
            Log.Warning($"The system shows no notifications: {SDL_GetError()}");
        _isLackTold = true;
        return false;
    }

    protected override void Hide(int id)
    {
        if (_systemIds.Remove(id, out var shown))
            SDL_RemoveNotification(shown);
    }

    private static uint Send(LocalNotification notification)
    {
        using var pixels = notification.Picture is { } picture ? Draw(picture) : null;
        var surface = pixels is null ? null : SDL_CreateSurfaceFrom(pixels.Width, pixels.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, pixels.GetPixels(), pixels.RowBytes);
        var properties = SDL_CreateProperties();
        SDL_SetStringProperty(properties, "SDL.notification.title", notification.Title);
        SDL_SetStringProperty(properties, "SDL.notification.message", notification.Text);
        SDL_SetPointerProperty(properties, "SDL.notification.image", (nint)surface);
        var shown = SDL_ShowNotificationWithProperties(properties);
        SDL_DestroyProperties(properties);
        SDL_DestroySurface(surface);
        return shown;
    }

    private static SKBitmap? Draw(Sprite picture)
    {
        var pixels = new SKBitmap(new SKImageInfo(PictureSize, PictureSize, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using var canvas = new SKCanvas(pixels);
        canvas.Scale(PictureSize / Math.Max(picture.Size.X, picture.Size.Y));
        if (picture.Paint(canvas))
            return pixels;
        pixels.Dispose();
        return null;
    }

    // The library has these functions, but its C# binding does not name them yet.
    [LibraryImport("SDL3")]
    private static partial byte SDL_RequestNotificationPermission();
    [LibraryImport("SDL3")]
    private static partial uint SDL_ShowNotificationWithProperties(SDL_PropertiesID properties);
    [LibraryImport("SDL3")]
    private static partial byte SDL_RemoveNotification(uint notification);
}
