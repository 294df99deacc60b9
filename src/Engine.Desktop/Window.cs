using System.Numerics;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>A portrait window whose picture OpenGL draws.</summary>
internal sealed unsafe class Window : IDisposable
{
    private readonly SDL_GLContextState* _context;

    /// <summary>
    /// The icon of the window, until it is shown. The first drawing of a run takes longest, so another thread does it and the first frame need not
    /// wait.
    /// </summary>
    private Task<SKBitmap?>? _icon = Task.Run(DrawIcon);

    public Window(string title, (int Width, int Height)? size)
    {
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetAppMetadata(title, Application.VersionText, title.ToLowerInvariant());
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new StartException($"The game needs a desktop to open its window on: {SDL_GetError()}.");
        EchoedClicks.Drop();
        // The attributes are set only now, because starting the video part forgets what was asked for before.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        // Without this, nobody tells when the driver was reset, and the window stays black.
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_RESET_NOTIFICATION, (int)SDL_GLContextResetNotification.SDL_GL_CONTEXT_RESET_LOSE_CONTEXT);

        var (width, height) = size ?? Fitting();
        Handle = SDL_CreateWindow(title, width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        _context = Handle == null ? null : SDL_GL_CreateContext(Handle);
        if (_context == null)
        {
            var reason = SDL_GetError();
            Dispose();
            throw new StartException($"The game needs a graphics driver with OpenGL 3.3: {reason}.");
        }
        SDL_SetWindowMinimumSize(Handle, 270, 360);
        SDL_GL_SetSwapInterval(1);
    }

    public SDL_Window* Handle { get; }

    /// <summary>The pixels of the frame buffer for one point of the window. It is 2 on many dense screens.</summary>
    public float Density => SDL_GetWindowPixelDensity(Handle) is > 0 and var density ? density : 1;

    public (int Width, int Height) PixelSize
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(Handle, &width, &height);
            return (width, height);
        }
    }

    /// <summary>The frames a second of the monitor that shows the window.</summary>
    public float RefreshRate
    {
        get
        {
            var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(Handle));
            return mode != null && mode->refresh_rate > 0 ? mode->refresh_rate : 60;
        }
    }

    /// <summary>Tells the game how large its picture is and what a notch covers of it.</summary>
    public void UpdateScreen()
    {
        int width, height;
        SDL_Rect safe;
        SDL_GetWindowSize(Handle, &width, &height);
        var (pixelWidth, pixelHeight) = PixelSize;
        SDL_GetWindowSafeArea(Handle, &safe);
        Screen.Resize(pixelWidth, pixelHeight, Density * new Vector4(safe.x, height - safe.y - safe.h, width - safe.x - safe.w, safe.y));
    }

    /// <summary>Brings the window back from the taskbar, and before all others.</summary>
    public void BringBack()
    {
        // Restoring a maximised window would shrink it.
        if ((SDL_GetWindowFlags(Handle) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0)
            SDL_RestoreWindow(Handle);
        SDL_RaiseWindow(Handle);
    }

    /// <summary>Shows the frame, if one was drawn, and the window's icon as soon as that is ready.</summary>
    public void Swap(bool isDrawn)
    {
        if (isDrawn)
            SDL_GL_SwapWindow(Handle);
        if (_icon is not { IsCompleted: true } icon)
            return;
        _icon = null;
        ShowIcon(icon.GetAwaiter().GetResult());
    }

    public void Dispose()
    {
        if (_context != null)
            SDL_GL_DestroyContext(_context);
        if (Handle != null)
            SDL_DestroyWindow(Handle);
        SDL_Quit();
    }

    // The window has a shape of 9:16. It is a little lower than the free part of the monitor, because the title bar comes on top.
    private static (int Width, int Height) Fitting()
    {
        SDL_Rect free;
        var height = SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free) ? free.h * 9 / 10 : 960;
        return (height * 9 / 16, height);
    }

    private static SKBitmap? DrawIcon()
    {
        var file = Path.Combine(AppContext.BaseDirectory, "icon.svg");
        if (!File.Exists(file))
            return null;
        using var svg = new Svg.Skia.SKSvg();
        if (svg.Load(file) is not { } drawing)
            return null;
        var pixels = new SKBitmap(new SKImageInfo(256, 256, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using var canvas = new SKCanvas(pixels);
        canvas.Scale(256 / drawing.CullRect.Width);
        canvas.DrawPicture(drawing);
        return pixels;
    }

    private void ShowIcon(SKBitmap? pixels)
    {
        if (pixels is null)
            return;
        var surface = SDL_CreateSurfaceFrom(256, 256, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, pixels.GetPixels(), pixels.RowBytes);
        SDL_SetWindowIcon(Handle, surface);
        SDL_DestroySurface(surface);
        pixels.Dispose();
    }
}
