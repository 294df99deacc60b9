using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

public enum TextureWrap { Clamp, Repeat }

/// <summary>
/// A picture on the GPU, or what stands for it where there is none. Its colours are premultiplied on the GPU, and straight in code.
/// </summary>
public class Texture : EngineObject
{
    private sealed class Common
    {
        public readonly Texture White = new(1, 1) { Name = "White" };
        public Common() => White.SetPixels([Color32.White]);
    }

    private Color32[]? _pixels;
    private TextureWrap _wrap;
    private Painter? _painter;
    private bool _isStale;
    private (int Width, int Height) _gpuSize;
    private float _gpuDensity;

    public Texture(int width, int height)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(width);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(height);
        (Width, Height) = (width, height);
    }

    public int Width { get; private protected set; }
    public int Height { get; private protected set; }

    public TextureWrap Wrap
    {
        get => _wrap;
        set
        {
            if (_wrap == value)
                return;
            _wrap = value;
            LeaveGpu();
        }
    }

    /// <summary>The texture's number on the GPU. 0 while it is not there.</summary>
    internal int Handle { get; private set; }
    /// <summary>The last frame that showed the texture. One that is still on the screen stays on the GPU.</summary>
    internal long LastDrawn { get; private set; }

    private protected virtual TextureKind Kind => TextureKind.Picture;
    /// <summary>The pixels on the GPU for each pixel in code, along each side.</summary>
    private protected virtual float Density => 1;
    /// <summary>The part of the texture that the GPU holds, from the lower left corner on.</summary>
    private protected virtual (int Width, int Height) Reach => (Width, Height);

    /// <summary>The whole size of the texture, as a multiple of what the GPU holds.</summary>
    internal Vector2 Stretch => new((float)Scaled(Width) / _gpuSize.Width, (float)Scaled(Height) / _gpuSize.Height);

    /// <summary>A single white pixel. Stretched, it makes a plain rectangle in the colour of its vertices.</summary>
    public static Texture White => Game.Current.Part<Common>().White;

    /// <summary>Sets all pixels, in rows from the bottom up and with straight alpha.</summary>
    public void SetPixels(ReadOnlySpan<Color32> pixels)
    {
        if (pixels.Length != Width * Height)
            throw new ArgumentException($"{pixels.Length} pixels for {Width} × {Height}", nameof(pixels));
        _pixels ??= new Color32[pixels.Length];
        pixels.CopyTo(_pixels);
        _isStale = true;
    }

    public virtual Color32[] GetPixels() => _pixels is null ? new Color32[Width * Height] : [.. _pixels];

    /// <summary>Reads an encoded picture, such as a PNG or JPEG. Null when it is none.</summary>
    public static Texture? FromImage(ReadOnlySpan<byte> encoded)
    {
        using var data = SKData.CreateCopy(encoded);
        using var codec = SKCodec.Create(data);
        if (codec is null)
            return null;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var pixels = new Color32[info.Width * info.Height];
        var handle = GCHandle.Alloc(pixels, GCHandleType.Pinned);
        SKCodecResult result;
        try
        {
            result = codec.GetPixels(info, handle.AddrOfPinnedObject());
        }
        finally
        {
            handle.Free();
        }
        if (result is not (SKCodecResult.Success or SKCodecResult.IncompleteInput))
            return null;

        for (var row = 0; row < info.Height / 2; row++)
        {
            var top = pixels.AsSpan(row * info.Width, info.Width);
            var bottom = pixels.AsSpan((info.Height - 1 - row) * info.Width, info.Width);
            for (var x = 0; x < info.Width; x++)
                (top[x], bottom[x]) = (bottom[x], top[x]);
        }
        return new(info.Width, info.Height) { _pixels = pixels, _isStale = true };
    }

    /// <summary>Brings what has changed to the GPU, right before a camera shows the texture.</summary>
    internal void Use(Painter painter, IGpu gpu)
    {
        LastDrawn = Clock.Frame;
        var (size, density) = ((Scaled(Reach.Width), Scaled(Reach.Height)), Density);
        if (Handle == 0 || size != _gpuSize || density != _gpuDensity)
            TakeRoom(painter, gpu, size, density);
        Upload(gpu, _isStale);
        _isStale = false;
    }

    // A texture that only grows keeps what the GPU has of it. The old one is needed until the new one is there, because cameras that wait to be drawn
    // show it.
    private void TakeRoom(Painter painter, IGpu gpu, (int Width, int Height) size, float density)
    {
        var texture = gpu.MakeTexture(size.Width, size.Height, Kind, _wrap == TextureWrap.Repeat);
        var grows = Handle != 0 && Kind is (TextureKind.Page or TextureKind.Glyphs) && density == _gpuDensity && size.Width >= _gpuSize.Width && size.Height >= _gpuSize.Height;
        if (grows)
            gpu.Copy(Handle, texture, new(0, 0, _gpuSize.Width, _gpuSize.Height));
        _isStale |= !grows;
        LeaveGpu();
        (Handle, _painter, _gpuSize, _gpuDensity) = (texture, painter, size, density);
    }

    private protected int Scaled(int pixels) => (int)(pixels * Density);

    private protected virtual void Upload(IGpu gpu, bool whole)
    {
        if (!whole || _pixels is null)
            return;
        var premultiplied = new Color32[_pixels.Length];
        for (var i = 0; i < premultiplied.Length; i++)
        {
            var (r, g, b, a) = _pixels[i];
            premultiplied[i] = new(Times(r, a), Times(g, a), Times(b, a), a);
        }
        gpu.Write(Handle, 0, new(0, 0, Width, Height), MemoryMarshal.AsBytes(premultiplied.AsSpan()), Width);
        gpu.MakeLevels(Handle);
    }

    /// <summary>Gives back the memory on the GPU. Whoever still shows the picture brings it there again.</summary>
    internal void LeaveGpu()
    {
        if (Handle != 0)
            _painter!.Unused.Enqueue(Handle);
        Handle = 0;
    }

    protected override void Release() => LeaveGpu();

    // Pictures made while the game runs are often dropped without being destroyed.
    ~Texture() => LeaveGpu();

    /// <summary>Converts the premultiplied colours of the GPU and the vector renderer to straight ones.</summary>
    internal static void ToStraight(Span<Color32> pixels)
    {
        foreach (ref var p in pixels)
            if (p.A is > 0 and < 255)
                p = new(Over(p.R, p.A), Over(p.G, p.A), Over(p.B, p.A), p.A);
    }

    private static byte Over(byte channel, byte alpha) => (byte)Math.Min(255, (channel * 255 + alpha / 2) / alpha);
    private static byte Times(byte channel, byte alpha) => (byte)((channel * alpha + 127) / 255);
}
