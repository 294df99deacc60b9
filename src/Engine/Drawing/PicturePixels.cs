using SkiaSharp;

namespace Engine;

/// <summary>
/// A drawn picture and its three smaller copies, as rows from the bottom up. They lie outside the collector's heap: a
/// room's would set off full collections, and stay until one came.
/// </summary>
internal sealed class PicturePixels(int width, int height) : IDisposable
{
    private readonly SKBitmap[] _levels =
        [.. Enumerable.Range(0, VectorPicture.Levels).Select(level => new SKBitmap(new SKImageInfo(width >> level, height >> level, SKColorType.Rgba8888, SKAlphaType.Premul)))];

    public string? Fault { get; set; }
    public SKBitmap Full => _levels[0];

    public Span<byte> this[int level] => _levels[level].GetPixelSpan();

    public void Dispose()
    {
        foreach (var level in _levels)
            level.Dispose();
    }
}
