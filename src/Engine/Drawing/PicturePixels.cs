using System.IO.Compression;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>
/// The pixels of a drawn picture and its three smaller copies, in rows from the bottom up. They lie outside the collector's heap, because those of a
/// room would set off full collections and stay until one came. Pixels that have to wait are packed without loss.
/// </summary>
internal sealed class PicturePixels(int width, int height) : IDisposable
{
    private readonly Lock _lock = new();
    private SKBitmap[] _levels = MakeLevels(width, height);
    private volatile SKData? _packed;
    private bool _isTaken;

    public string? Fault { get; set; }
    public SKBitmap Full => _levels[0];
    public bool IsPacked => _packed is not null;

    public Span<byte> this[int level] => _levels[level].GetPixelSpan();

    public void Clear()
    {
        for (var level = 0; level < _levels.Length; level++)
            this[level].Clear();
    }

    public void FillLevels()
    {
        for (var level = 1; level < _levels.Length; level++)
            Halve(this[level - 1], this[level], width >> level, height >> level);
    }

    /// <summary>Compresses the pixels, unless somebody has taken them. Any thread may call it.</summary>
    /// <param name="buffer">A buffer that is used during the call only, so that one serves many pictures.</param>
    public void Pack(MemoryStream buffer)
    {
        lock (_lock)
        {
            if (_isTaken || IsPacked)
                return;
            buffer.SetLength(0);
            using (var packer = new DeflateStream(buffer, CompressionLevel.Fastest, leaveOpen: true))
                packer.Write(this[0]);
            _packed = SKData.CreateCopy(buffer.GetBuffer().AsSpan(0, (int)buffer.Length));
            FreeLevels();
        }
    }

    /// <summary>Marks the pixels as taken, so that nobody compresses them any more, and unpacks them. Call it before reading them.</summary>
    public void Claim()
    {
        lock (_lock)
            _isTaken = true;
        Unpack();
    }

    /// <summary>Unpacks the pixels if they were compressed. Any thread may call it.</summary>
    public PicturePixels Unpack()
    {
        lock (_lock)
        {
            if (_packed is not { } packed)
                return this;
            _levels = MakeLevels(width, height);
            using (var unpacker = new DeflateStream(packed.AsStream(true), CompressionMode.Decompress))
                unpacker.ReadExactly(this[0]);
            _packed = null;
            FillLevels();
            return this;
        }
    }

    public void Dispose()
    {
        lock (_lock)
        {
            _packed?.Dispose();
            (_isTaken, _packed) = (true, null);
            FreeLevels();
        }
    }

    private static SKBitmap[] MakeLevels(int width, int height) =>
        [.. Enumerable.Range(0, VectorPicture.Levels).Select(level => new SKBitmap(new SKImageInfo(width >> level, height >> level, SKColorType.Rgba8888, SKAlphaType.Premul)))];

    private void FreeLevels()
    {
        foreach (var level in _levels)
        {
            NativeHeap.NoteFreed(level.ByteCount);
            level.Dispose();
        }
        _levels = [];
    }

    // Red and blue are summed in one go, then green and alpha, because between them is room for the sum of four.
    private static void Halve(Span<byte> from, Span<byte> to, int width, int height)
    {
        const uint EveryOther = 0x00FF00FF, Rounding = 0x00020002;
        var large = MemoryMarshal.Cast<byte, uint>(from);
        var small = MemoryMarshal.Cast<byte, uint>(to);
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                var at = (y * 2 * width + x) * 2;
                var (a, b, c, d) = (large[at], large[at + 1], large[at + width * 2], large[at + width * 2 + 1]);
                small[y * width + x] = Mean(a, b, c, d) | Mean(a >> 8, b >> 8, c >> 8, d >> 8) << 8;
            }

        static uint Mean(uint a, uint b, uint c, uint d) => ((a & EveryOther) + (b & EveryOther) + (c & EveryOther) + (d & EveryOther) + Rounding) >> 2 & EveryOther;
    }
}
