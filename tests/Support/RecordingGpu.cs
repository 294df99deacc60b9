using Engine;

namespace Trying;

/// <summary>Stands in for a GPU and remembers what it was told to draw.</summary>
public sealed class RecordingGpu : IGpu
{
    internal readonly record struct Call(DrawStep Step, Blend Blend, SpriteMasking Masking, int Textures, int Indices);

    private readonly Dictionary<int, long> _bytes = [];
    private int _lastTexture;

    /// <summary>The draw calls of the last frame.</summary>
    internal List<Call> Calls { get; } = [];
    public HashSet<int> Textures { get; } = [];
    /// <summary>The memory that a real GPU would need for the textures, with their smaller copies, or depth and stencil.</summary>
    public long Bytes => Textures.Sum(texture => _bytes[texture]);
    public int WrittenPixels { get; private set; }
    public int Frames { get; private set; }
    public int DrawCalls => Calls.Count;

    int IGpu.MakeTexture(int width, int height, TextureKind kind, bool repeats)
    {
        Textures.Add(++_lastTexture);
        _bytes[_lastTexture] = (long)width * height * (kind switch { TextureKind.Glyphs => 4, TextureKind.Target => 24, _ => 16 }) / 3;
        return _lastTexture;
    }

    void IGpu.Write(int texture, int level, PixelArea area, ReadOnlySpan<byte> pixels, int rowLength) => WrittenPixels += area.Width * area.Height;
    void IGpu.MakeLevels(int texture) { }
    void IGpu.Copy(int from, int to, PixelArea area) { }

    void IGpu.FreeTexture(int texture)
    {
        Textures.Remove(texture);
        _bytes.Remove(texture);
    }

    void IGpu.Read(int texture, PixelArea area, Span<byte> pixels) { }

    void IGpu.BeginFrame()
    {
        Calls.Clear();
        Frames++;
    }

    void IGpu.Draw(DrawList list, in System.Numerics.Matrix4x4 view, int target, PixelArea area, Color? background)
    {
        foreach (var batch in list.Batches)
            Calls.Add(new(batch.Step, batch.Blend, batch.Masking, batch.TextureCount, batch.IndexCount));
    }

    void IGpu.Pass(int from, System.Numerics.Vector2 size, int target, PixelArea area, Shader? shader, int pass, MaterialProperties? properties, Blend? blend) { }
    public void Dispose() { }
}
