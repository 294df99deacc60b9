using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>The area of the window that shows the game, in pixels. Bars beside it in a very wide window do not belong to it.</summary>
public static class Screen
{
    /// <summary>The greatest width for each unit of height. A wider window shows the game at this shape in its middle.</summary>
    private const float WidestShape = 3 / 4f;

    internal sealed class State
    {
        public int FrameWidth = 1080, FrameHeight = 1920;
        public Vector4 Covered, Inset;
        public bool MaySleep = true;
        public Action? Changed;
        public List<TaskCompletionSource<byte[]?>> Captures = [];
    }

    private static State Current => Game.Current.Part<State>();

    public static int Width => Area.Width;
    public static int Height => Current.FrameHeight;

    /// <summary>The area that no notch or rounded corner covers, in pixels from the lower left.</summary>
    public static Rect SafeArea
    {
        get
        {
            var edges = Vector4.Max(Current.Covered, Current.Inset);
            return new(edges.X, edges.Y, Math.Max(0, Width - edges.X - edges.Z), Math.Max(0, Height - edges.Y - edges.W));
        }
    }

    /// <summary>The pixels on the left, bottom, right and top that count as covered, so that a developer sees a phone with a notch.</summary>
    public static Vector4 DeveloperInset
    {
        get => Current.Inset;
        set
        {
            Current.Inset = value;
            Current.Changed.Raise();
        }
    }

    public static bool MaySleep { get => Current.MaySleep; set => Current.MaySleep = value; }

    /// <summary>Raised when the size or the safe area has changed, for example after the window was resized.</summary>
    public static event Action Changed
    {
        add => Current.Changed += value;
        remove => Current.Changed -= value;
    }

    /// <summary>Takes a picture of the screen as a PNG, once the present frame is drawn. Null where nothing draws.</summary>
    public static Task<byte[]?> Capture(CancellationToken token)
    {
        var capture = new TaskCompletionSource<byte[]?>();
        Current.Captures.Add(capture);
        return capture.Task.WaitAsync(token);
    }

    /// <summary>Ends the launch picture. Where the host shows one, frames run and are not drawn until this is called.</summary>
    public static void EndLaunchPicture() => Painter.Current.IsBehindLaunchPicture = false;

    /// <summary>The area of the game in the window's frame buffer, from its lower left.</summary>
    internal static PixelArea Area
    {
        get
        {
            var state = Current;
            return AreaIn(state.FrameWidth, state.FrameHeight);
        }
    }

    internal static PixelArea AreaIn(int frameWidth, int frameHeight)
    {
        var width = Math.Min(frameWidth, (int)MathF.Round(frameHeight * WidestShape));
        return new((frameWidth - width) / 2, 0, width, frameHeight);
    }

    /// <summary>The area of the whole frame buffer, with the bars beside the game.</summary>
    internal static PixelArea Frame => new(0, 0, Current.FrameWidth, Current.FrameHeight);

    /// <summary>Called by the host with the size of the frame buffer in pixels, and with what the system covers of it.</summary>
    internal static void Resize(int frameWidth, int frameHeight, Vector4 covered = default)
    {
        var state = Current;
        // A minimised window has no size, so the game keeps the last one.
        if (frameWidth <= 0 || frameHeight <= 0 || (state.FrameWidth, state.FrameHeight, state.Covered) == (frameWidth, frameHeight, covered))
            return;
        (state.FrameWidth, state.FrameHeight, state.Covered) = (frameWidth, frameHeight, covered);
        state.Changed.Raise();
    }

    /// <summary>Converts a place in the frame buffer, counted from the upper left as windows do, to the game's own pixels.</summary>
    internal static Vector2 FromFrame(Vector2 point) => new(point.X - Area.X, Current.FrameHeight - point.Y);

    internal static bool IsCaptureAsked => Current.Captures.Count > 0;

    internal static void GiveCaptures(Painter painter)
    {
        var state = Current;
        if (state.Captures.Count == 0)
            return;
        var (captures, picture) = (state.Captures, painter.Gpu is { } gpu ? Encode(gpu, Area) : null);
        state.Captures = [];
        foreach (var capture in captures)
            capture.SetResult(picture);
    }

    /// <summary>Encodes a part of what was drawn in this frame as a PNG.</summary>
    internal static byte[] Encode(IGpu gpu, PixelArea area)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(area.Width, area.Height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        var (pixels, row) = (new byte[area.Width * area.Height * 4], area.Width * 4);
        gpu.Read(0, area, pixels);
        for (var y = 0; y < area.Height; y++)
            pixels.AsSpan((area.Height - 1 - y) * row, row).CopyTo(bitmap.GetPixelSpan()[(y * bitmap.RowBytes)..]);
        using var encoded = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return encoded.ToArray();
    }
}
