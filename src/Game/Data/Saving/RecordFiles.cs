using ProtoBuf;

namespace Lumora.Data;

/// <summary>Finds the files of saved records, and tells those of older versions, which have no <see cref="Seal"/>, from damaged ones.</summary>
public static class RecordFiles
{
    [ProtoContract]
    private sealed class AnyRecord;

    private static string? _cut;
    private static bool _areChecked;

    public static IEnumerable<string> Names => DataFolder.List().Where(IsOne);

    /// <summary>Whether the file is a record. Its name is then an MD5 hash in hexadecimal digits.</summary>
    public static bool IsOne(string name) => name.Length == 32 && name.All(char.IsAsciiHexDigitLower);

    /// <summary>Whether the file of a record has lost its end, and its checksum with it. Files of older versions have no checksum either, but then
    /// several lack it. So a file counts as damaged only if it alone lacks its checksum and has a copy from an earlier day.</summary>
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
        // Only records with a checksum get a copy, so a record with a copy has had one.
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
