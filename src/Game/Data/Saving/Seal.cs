using System.Buffers.Binary;

namespace Lumora.Data;

/// <summary>The checksum at the end of every saved record. It has a field of its own, which all versions of the game skip. It reveals a file that has
/// lost its end, even if the rest can still be read as a record.</summary>
public static class Seal
{
    public const int Length = 9;

    /// <summary>The tag of the checksum's field: the highest possible field number, with a value of four bytes.</summary>
    private static ReadOnlySpan<byte> Tag => [0xFD, 0xFF, 0xFF, 0xFF, 0x0F];

    public static byte[] Put(ReadOnlySpan<byte> record)
    {
        var file = new byte[record.Length + Length];
        record.CopyTo(file);
        Tag.CopyTo(file.AsSpan(record.Length));
        BinaryPrimitives.WriteUInt32LittleEndian(file.AsSpan(record.Length + Tag.Length), SumOf(record));
        return file;
    }

    /// <summary>Whether the file ends with a checksum. Files of older versions do not, nor do files that have lost their end.</summary>
    public static bool IsOn(ReadOnlySpan<byte> file) => file.Length >= Length && file[^Length..].StartsWith(Tag);

    public static bool Holds(ReadOnlySpan<byte> file) => IsOn(file) && BinaryPrimitives.ReadUInt32LittleEndian(file[^4..]) == SumOf(file[..^Length]);

    private static uint SumOf(ReadOnlySpan<byte> record)
    {
        var sum = uint.MaxValue;
        for (; record.Length >= 8; record = record[8..])
            sum = BitOperations.Crc32C(sum, BinaryPrimitives.ReadUInt64LittleEndian(record));
        foreach (var left in record)
            sum = BitOperations.Crc32C(sum, left);
        return ~sum;
    }
}
