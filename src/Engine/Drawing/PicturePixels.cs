using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A drawn picture and its three smaller copies, as rows from the bottom up. They lie outside the collector's heap: a
/// room's would set off full collections, and stay until one came.
/// </summary>
internal sealed class PicturePixels(int width, int height) : IDisposable
{
    private const long WorthTrimming = 32 << 20;

    private static long _disposedBytes;

    private readonly SKBitmap[] _levels =
        [.. Enumerable.Range(0, VectorPicture.Levels).Select(level => new SKBitmap(new SKImageInfo(width >> level, height >> level, SKColorType.Rgba8888, SKAlphaType.Premul)))];

    public string? Fault { get; set; }
    public SKBitmap Full => _levels[0];

    public Span<byte> this[int level] => _levels[level].GetPixelSpan();

    /// <summary>The C library of Linux keeps what a burst of pictures has taken, until it is told to give it back.</summary>
    public static void TrimHeap()
    {
        if (!OperatingSystem.IsLinux() || Interlocked.Read(ref _disposedBytes) < WorthTrimming)
            return;
        Interlocked.Exchange(ref _disposedBytes, 0);
        if (NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out _))
            Task.Run(static () => Trim(0)).Forget();
    }

    public void Dispose()
    {
        Interlocked.Add(ref _disposedBytes, 4L * width * height);
        foreach (var level in _levels)
            level.Dispose();
    }

    [DllImport("libc", EntryPoint = "malloc_trim")]
    private static extern int Trim(nuint keep);
}
