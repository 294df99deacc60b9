using System.Numerics;

namespace Engine;

internal enum TextureKind
{
    /// <summary>A picture made while the game runs.</summary>
    Picture,
    /// <summary>A page of many pictures with three smaller copies.</summary>
    Page,
    /// <summary>One byte a pixel, read by all four channels, with three smaller copies.</summary>
    Glyphs,
    /// <summary>Drawn into. It has depth and stencil, and no smaller copies.</summary>
    Target,
}

/// <summary>What the engine asks of the machine that draws. The desktop has one, a headless run none.</summary>
public interface IGpu : IDisposable
{
    /// <summary>How often it was told to draw since the frame began.</summary>
    internal int DrawCalls { get; }

    internal int MakeTexture(int width, int height, TextureKind kind, bool repeats);
    /// <summary>Rows from the bottom up. The next row begins after the given number of pixels.</summary>
    internal void Write(int texture, int level, PixelArea area, ReadOnlySpan<byte> pixels, int rowLength);
    internal void MakeLevels(int texture);
    /// <summary>The same area of another page, with its smaller copies.</summary>
    internal void Copy(int from, int to, PixelArea area);
    internal void FreeTexture(int texture);
    /// <summary>Four bytes a pixel, rows from the bottom up. Texture 0 is the window.</summary>
    internal void Read(int texture, PixelArea area, Span<byte> pixels);

    /// <summary>Clears the window, also where the game does not reach.</summary>
    internal void BeginFrame();

    /// <summary>Draws a camera's list into a texture, or into the window for texture 0. Only the area is cleared.</summary>
    internal void Draw(DrawList list, in Matrix4x4 view, int target, PixelArea area, Color? background);

    /// <summary>Fills the area with a texture through one of the shader's passes.</summary>
    internal void Pass(int from, Vector2 size, int target, PixelArea area, Shader? shader, int pass, MaterialProperties? properties, Blend? blend);
}
