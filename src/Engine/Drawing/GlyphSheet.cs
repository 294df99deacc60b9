using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// One level of the glyph atlas, at the largest size that it can reach. The system gives memory only where something is written, so the atlas grows
/// without a copy, which would take up to 50 ms.
/// </summary>
internal sealed unsafe class GlyphSheet(int side)
{
    private readonly byte* _pixels = (byte*)NativeMemory.AllocZeroed((nuint)(side * side));

    ~GlyphSheet() => NativeMemory.Free(_pixels);

    public int RowLength => side;

    /// <summary>The pixels from this place to the end of the sheet. They are valid as long as the sheet is held.</summary>
    public Span<byte> From(int x, int y) => new Span<byte>(_pixels, side * side)[(y * side + x)..];

    /// <summary>
    /// Makes the system provide the memory of these rows now, which is slow. Any thread may call it, even while the rows are written to.
    /// </summary>
    public void Claim(int firstRow, int endRow, int width)
    {
        const int MemoryPage = 4096;
        for (var row = firstRow; row < Math.Min(endRow, side); row++)
            for (var x = 0; x < width; x += MemoryPage)
                Interlocked.Or(ref *(int*)(_pixels + row * side + x), 0);
        GC.KeepAlive(this);
    }
}
