using System.Buffers.Binary;

namespace Engine;

/// <summary>
/// Keeps samples in half the memory, and loses nothing that can be heard. For each sample only its distance from the line through the two before it
/// is kept, in steps as fine as its block allows.
/// </summary>
internal static class SamplePacking
{
    /// <summary>The frames in a block. Each block can be read without the others.</summary>
    public const int Frames = 128;
    public const int Bytes = 2 * BytesOfSide;

    // Each side of a block has two whole samples and the step, then a byte for each other sample.
    private const int Head = 6, BytesOfSide = Head + Frames - 2;

    /// <param name="stereo">The samples of a block, left and right in turn.</param>
    public static void Pack(ReadOnlySpan<short> stereo, Span<byte> packed)
    {
        for (var side = 0; side < 2; side++)
            PackSide(stereo[side..], packed[(side * BytesOfSide)..]);
    }

    public static void Unpack(ReadOnlySpan<byte> packed, Span<short> stereo)
    {
        for (var side = 0; side < 2; side++)
        {
            var part = packed.Slice(side * BytesOfSide, BytesOfSide);
            int before = stereo[side] = BinaryPrimitives.ReadInt16LittleEndian(part);
            int last = stereo[side + 2] = BinaryPrimitives.ReadInt16LittleEndian(part[2..]);
            int step = BinaryPrimitives.ReadUInt16LittleEndian(part[4..]);
            for (var i = Head; i < part.Length; i++)
            {
                var next = Next(before, last, (sbyte)part[i] * step);
                stereo[(i - Head + 2) * 2 + side] = next;
                (before, last) = (last, next);
            }
        }
    }

    private static void PackSide(ReadOnlySpan<short> samples, Span<byte> part)
    {
        var furthest = 0;
        for (var i = 4; i < Frames * 2; i += 2)
            furthest = Math.Max(furthest, Math.Abs(samples[i] - 2 * samples[i - 2] + samples[i - 4]));
        // The rounding of the two samples before adds at most one and a half steps.
        var step = Math.Max(1, (furthest + 124) / 125);

        int before = samples[0], last = samples[2];
        BinaryPrimitives.WriteInt16LittleEndian(part, (short)before);
        BinaryPrimitives.WriteInt16LittleEndian(part[2..], (short)last);
        BinaryPrimitives.WriteUInt16LittleEndian(part[4..], (ushort)step);
        for (var i = 2; i < Frames; i++)
        {
            var off = samples[i * 2] - (2 * last - before);
            var steps = Math.Clamp((int)MathF.Round(off / (float)step), -127, 127);
            part[Head + i - 2] = (byte)(sbyte)steps;
            (before, last) = (last, Next(before, last, steps * step));
        }
    }

    private static short Next(int before, int last, int off) => (short)Math.Clamp(2 * last - before + off, short.MinValue, short.MaxValue);
}
