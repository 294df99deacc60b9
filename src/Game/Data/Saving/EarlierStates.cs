using System.Buffers.Binary;

namespace Lumora.Data;

/// <summary>Keeps a copy of each intact record from an earlier day beside it, in case its file is damaged. A copy is a complete record file, with its
/// date in an additional field that readers skip.</summary>
public static class EarlierStates
{
    private const string Ending = ".earlier";
    private const int DateLength = 13;

    private static Timer? _midnight;

    /// <summary>The tag of the date's field: the second highest field number, with a value of eight bytes.</summary>
    private static ReadOnlySpan<byte> DateTag => [0xF1, 0xFF, 0xFF, 0xFF, 0x0F];

    /// <summary>Copies all intact records that have no copy of today. It is called when the game has started, and again each midnight.</summary>
    public static void Keep()
    {
        var now = Clock.Now;
        DataFolder.WriteBeside(RecordFiles.Names, Ending, (file, kept) =>
            Seal.Holds(file) && (kept is null || DateOf(kept)?.Date != now.Date) ? Dated(file, now) : null);
        _midnight = new();
        _midnight.Elapsed += Keep;
        _midnight.StartTimer(LocalTime.Until(now.Date.AddDays(1)));
    }

    internal static (T? Record, DateTime? Date) Find<T>(string name) where T : class
    {
        try
        {
            return DataFolder.Read(name + Ending) is { } kept && DateOf(kept) is { } date ? (Storage.Model.Deserialize<T>(kept.AsMemory()), date) : (null, null);
        }
        catch (Exception e)
        {
            Log.Warning($"[Storage] The state of an earlier day cannot be read either: {e.Message}");
            return (null, null);
        }
    }

    internal static bool Has(string name) => DataFolder.Exists(name + Ending);
    internal static void Remove(string name) => DataFolder.Delete(name + Ending);

    private static byte[] Dated(byte[] file, DateTime date)
    {
        var record = file.AsSpan(..^Seal.Length);
        var dated = new byte[record.Length + DateLength];
        record.CopyTo(dated);
        DateTag.CopyTo(dated.AsSpan(record.Length));
        BinaryPrimitives.WriteInt64LittleEndian(dated.AsSpan(dated.Length - sizeof(long)), date.Ticks);
        return Seal.Put(dated);
    }

    /// <summary>Returns the date of a copy, or null if the copy itself is damaged.</summary>
    private static DateTime? DateOf(ReadOnlySpan<byte> kept) =>
        Seal.Holds(kept) && kept[..^Seal.Length] is { Length: >= DateLength } record && record[^DateLength..].StartsWith(DateTag)
            && BinaryPrimitives.ReadInt64LittleEndian(record[^sizeof(long)..]) is var ticks and >= 0 && ticks <= DateTime.MaxValue.Ticks
            ? new(ticks) : null;
}
