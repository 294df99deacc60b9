namespace Engine;

[Flags]
public enum FontStyle { Normal = 0, Bold = 1, Italic = 2 }

/// <summary>One rasterised character. Rectangle and advance in whole pixels of <see cref="Size"/>, y up from the baseline.</summary>
public readonly record struct Glyph(int Size, FontStyle Style, int MinX, int MinY, int MaxX, int MaxY, int Advance, int Width, Rect Uv);

/// <summary>Draws characters into one growing atlas when they are asked for. Missing scripts come from the system's fonts.</summary>
public sealed class Font : EngineObject
{
    internal Font() { }

    /// <summary>All fonts share it. One byte a pixel that every channel reads.</summary>
    public static Texture Atlas => throw new NotImplementedException();

    /// <summary>The atlas has grown: texts take their coordinates anew. At most once a frame, never inside a request.</summary>
    public static event Action Rebuilt { add => throw new NotImplementedException(); remove => throw new NotImplementedException(); }

    /// <summary>At the given pixel size.</summary>
    public float LineHeight(int size) => throw new NotImplementedException();
    public float Ascent(int size) => throw new NotImplementedException();

    /// <summary>One character, or a cluster that makes one glyph. False when no font on this machine has it.</summary>
    public bool TryGetGlyph(ReadOnlySpan<char> character, int size, FontStyle style, out Glyph glyph) => throw new NotImplementedException();
}
