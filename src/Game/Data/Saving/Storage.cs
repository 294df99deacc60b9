using ProtoBuf.Meta;

namespace Lumora.Data;

/// <summary>Saved records: each is one Protocol Buffers message in a file of its own in the data folder.</summary>
public static class Storage
{
    [ThreadStatic] private static MemoryStream? _buffer;

    static Storage()
    {
        Model.IncludeDateTimeKind = true;
        // The first load may meet the thread that warms the serializer up, on a slow device too.
        Model.MetadataTimeoutMilliseconds = 60_000;
        Model.AfterApplyDefaultBehaviour += static (_, added) =>
        {
            // A record is loaded over what its constructor made. So zeros are written too, and saved lists replace.
            foreach (var field in added.MetaType.GetFields())
            {
                field.DefaultValue = null;
                field.OverwriteList = true;
            }
        };
    }

    internal static RuntimeTypeModel Model => RuntimeTypeModel.Default;

    /// <summary>Replaces the file whole. Errors reach the caller and leave the old file as it was.</summary>
    public static void SaveData<T>(T data, string relativeFilePath) where T : class
    {
        // A move saves the board several times.
        if (!DataFolder.WriteAtEndOfFrame(relativeFilePath, () => ToBytes(data)))
            DataFolder.Write(relativeFilePath, Serialize(data));
    }

    /// <summary>The record as its file would hold it.</summary>
    public static byte[] ToBytes(object data) => Serialize(data).ToArray();
    public static object FromBytes(Type type, byte[] bytes) => Model.Deserialize(type, new ReadOnlyMemory<byte>(bytes));

    /// <summary>Nothing when the file is missing or damaged. A file that cannot be opened throws: it may be whole.</summary>
    public static T? LoadData<T>(string relativeFilePath) where T : class
    {
        if (DataFolder.Read(relativeFilePath) is not { } bytes)
            return null;
        try
        {
            return Model.Deserialize<T>(bytes.AsMemory());
        }
        catch (Exception e)
        {
            Log.Warning($"[Storage] Load error: {e.Message} The file is now called {DataFolder.SetAside(relativeFilePath)}");
            return null;
        }
    }

    public static void RemoveFile(string relativeFilePath) => DataFolder.Delete(relativeFilePath);

    public static void DeleteAllData()
    {
        Preferences.Clear();
        DataFolder.Clear();
    }

    // By the record's own class: a restored one comes as a plain object.
    private static ReadOnlySpan<byte> Serialize(object data)
    {
        var bytes = _buffer ??= new();
        bytes.SetLength(0);
        Model.Serialize(bytes, data);
        return bytes.GetBuffer().AsSpan(0, (int)bytes.Length);
    }
}
