using System.Numerics;

namespace Engine;

internal enum TextureKind
{
    /// <summary>A picture that is made while the game runs.</summary>
    Picture,
    /// <summary>A page of many pictures, with three smaller copies.</summary>
    Page,
    /// <summary>Characters with one byte a pixel, which all four channels read, and with three smaller copies.</summary>
    Glyphs,
    /// <summary>A texture that is drawn into. It has depth and stencil, and no smaller copies.</summary>
    Target,
}

/// <summary>The graphics device, as far as the engine needs it. The desktop has one, a run without a screen has none.</summary>
public interface IGpu : IDisposable
{
    /// <summary>The number of draw calls since the frame began.</summary>
    internal int DrawCalls { get; }

    internal int MakeTexture(int width, int height, TextureKind kind, bool repeats);
    /// <summary>
    /// Writes pixels into an area of one level, in rows from the bottom up. Each row begins the given number of pixels after the last one.
    /// </summary>
    internal void Write(int texture, int level, PixelArea area, ReadOnlySpan<byte> pixels, int rowLength);
    internal void MakeLevels(int texture);
    /// <summary>Copies an area to the same place on another texture, with its smaller copies.</summary>
    internal void Copy(int from, int to, PixelArea area);
    internal void FreeTexture(int texture);
    /// <summary>Reads an area with four bytes a pixel, in rows from the bottom up. Texture 0 is the window.</summary>
    internal void Read(int texture, PixelArea area, Span<byte> pixels);

    /// <summary>Clears the whole window, including the bars beside the game.</summary>
    internal void BeginFrame();

    /// <summary>Draws a camera's list into a texture, or into the window for texture 0. Only the area is cleared.</summary>
    internal void Draw(DrawList list, in Matrix4x4 view, int target, PixelArea area, Color? background);

    /// <summary>Fills the area with a texture through one of the shader's passes.</summary>
    internal void Pass(int from, Vector2 size, int target, PixelArea area, Shader? shader, int pass, MaterialProperties? properties, Blend? blend);
}
