using ProtoBuf;

namespace Lumora.Data;

/// <summary>The files of the saved records, and who has written them: this version of the game or one that knew no <see cref="Seal"/>.</summary>
public static class RecordFiles
{
    [ProtoContract]
    private sealed class AnyRecord;

    private static string? _cut;
    private static bool _areChecked;

    public static IEnumerable<string> Names => DataFolder.List().Where(IsOne);

    /// <summary>By its name, an MD5 in hexadecimal.</summary>
    public static bool IsOne(string name) => name.Length == 32 && name.All(char.IsAsciiHexDigitLower);

    /// <summary>
    /// Whether a record without a seal had one. An older version writes several at each start, and then all get theirs here. So a
    /// single one that lacks it has been cut. Without an earlier state what is left of it is better than nothing.
    /// </summary>
    public static bool HasLostItsEnd(string name)
    {
        if (!_areChecked)
            SealThoseOfAnOlderVersion();
        return name == _cut;
    }

    private static void SealThoseOfAnOlderVersion()
    {
        _areChecked = true;
        var unsealed = Names.Select(static name => (Name: name, Bytes: TryRead(name))).Where(static file => file.Bytes is not null && !Seal.IsOn(file.Bytes)).ToArray();
        // Only what had a seal gets an earlier state.
        if (unsealed.Where(static file => EarlierStates.Has(file.Name)).Take(2).ToArray() is [var only])
            _cut = only.Name;
        else
            foreach (var (name, bytes) in unsealed.Where(static file => IsRecord(file.Bytes!)))
                DataFolder.Write(name, Seal.Put(bytes));
    }

    private static byte[]? TryRead(string name)
    {
        try
        {
            return DataFolder.Read(name);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    private static bool IsRecord(byte[] bytes)
    {
        try
        {
            Storage.Model.Deserialize<AnyRecord>(bytes.AsMemory());
            return bytes.Length > 0;
        }
        catch (Exception)
        {
            return false;
        }
    }
}
