using ProtoBuf.Meta;

namespace Lumora.Data;

/// <summary>Reads and writes saved records. Each is one Protocol Buffers message in a file of its own in the data folder.</summary>
public static class Storage
{
    [ThreadStatic] private static MemoryStream? _buffer;

    static Storage()
    {
        Model.IncludeDateTimeKind = true;
        // The first load may have to wait for the thread that prepares the serializer, which takes long on a slow device.
        Model.MetadataTimeoutMilliseconds = 60_000;
        Model.AfterApplyDefaultBehaviour += static (_, added) =>
        {
            // A record is loaded into an object that its constructor has filled. So zeros must be written too, and saved lists must replace the
            // existing ones.
            foreach (var field in added.MetaType.GetFields())
            {
                field.DefaultValue = null;
                field.OverwriteList = true;
            }
        };
    }

    internal static RuntimeTypeModel Model => RuntimeTypeModel.Default;

    /// <summary>Raised when a damaged or lost record has been replaced. The date is that of the copy that took its place, or null if the record
    /// begins anew.</summary>
    public static event Action<Type, DateTime?>? Damaged;

    /// <summary>Writes a record in place of its old file as soon as the disk allows it. If the record cannot be serialized, this throws and the old
    /// file stays.</summary>
    public static void SaveData<T>(T data, string relativeFilePath) where T : class
    {
        // A move saves the board several times, so the file is written once, at the end of the frame.
        if (!DataFolder.WriteAtEndOfFrame(relativeFilePath, () => ToFile(data)))
            DataFolder.Write(relativeFilePath, ToFile(data));
    }

    /// <summary>Returns the record without its checksum, to keep or compare copies of it.</summary>
    public static byte[] ToBytes(object data) => Serialize(data).ToArray();
    public static object FromBytes(Type type, byte[] bytes) => Model.Deserialize(type, new ReadOnlyMemory<byte>(bytes));

    /// <summary>Returns the content of the record's file, with its checksum.</summary>
    public static byte[] ToFile(object data) => Seal.Put(Serialize(data));

    /// <summary>Reads a record. It returns null if there is no file. A damaged file is replaced by its copy from an earlier day, or by nothing if
    /// there is none. If the file cannot be opened, this throws, because the file may be intact.</summary>
    public static T? LoadData<T>(string relativeFilePath) where T : class
    {
        var file = DataFolder.Read(relativeFilePath);
        if (file is not null)
        {
            try
            {
                return Parse<T>(file, relativeFilePath);
            }
            catch (Exception e)
            {
                Log.Warning($"[Storage] Load error: {e.Message} The file is now called {DataFolder.SetAside(relativeFilePath)}");
            }
        }

        var (earlier, date) = EarlierStates.Find<T>(relativeFilePath);
        if (earlier is not null)
            SaveData(earlier, relativeFilePath);
        if (earlier is not null || file is not null)
            Damaged.Raise(typeof(T), date);
        return earlier;
    }

    /// <summary>Reads a record that is shipped with the game. It returns null if the file is missing or cannot be read.</summary>
    public static T? LoadConfig<T>(string relativeFilePath) where T : class
    {
        try
        {
            return Resources.ReadBytes(relativeFilePath) is { } file ? Model.Deserialize<T>(file.AsMemory()) : null;
        }
        catch (Exception e)
        {
            Log.Warning($"[Storage] Load error: {e.Message}");
            return null;
        }
    }

    /// <summary>Deletes a record and its copy from an earlier day.</summary>
    public static void RemoveFile(string relativeFilePath)
    {
        DataFolder.Delete(relativeFilePath);
        EarlierStates.Remove(relativeFilePath);
    }

    public static void DeleteAllData()
    {
        Preferences.Clear();
        DataFolder.Clear();
    }

    private static T Parse<T>(byte[] file, string name) where T : class
    {
        // A new record that has only lists is empty, and older versions have saved it as an empty file.
        var isWhole = Seal.IsOn(file) ? Seal.Holds(file) : !RecordFiles.HasLostItsEnd(name) && (file.Length > 0 || Serialize(Activator.CreateInstance<T>()).Length == 0);
        if (!isWhole)
            throw new InvalidDataException("The record is not whole.");
        var record = Model.Deserialize<T>(file.AsMemory());
        return record is ICheckedRecord { IsPossible: false } ? throw new InvalidDataException("No game gets there.") : record;
    }

    // The record's own class is used, because a restored record is passed as a plain object.
    private static ReadOnlySpan<byte> Serialize(object data)
    {
        var bytes = _buffer ??= new();
        bytes.SetLength(0);
        Model.Serialize(bytes, data);
        return bytes.GetBuffer().AsSpan(0, (int)bytes.Length);
    }
}
