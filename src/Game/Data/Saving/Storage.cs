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

    /// <summary>A file was damaged or gone. The record is now as it was at that moment, or a new one.</summary>
    public static event Action<Type, DateTime?>? Damaged;

    /// <summary>Replaces the file whole, as soon as the disk takes it. A record that cannot be written down is an error, and leaves the old file as it was.</summary>
    public static void SaveData<T>(T data, string relativeFilePath) where T : class
    {
        // A move saves the board several times.
        if (!DataFolder.WriteAtEndOfFrame(relativeFilePath, () => ToFile(data)))
            DataFolder.Write(relativeFilePath, ToFile(data));
    }

    /// <summary>The record alone, as copies of it are kept and compared.</summary>
    public static byte[] ToBytes(object data) => Serialize(data).ToArray();
    public static object FromBytes(Type type, byte[] bytes) => Model.Deserialize(type, new ReadOnlyMemory<byte>(bytes));

    /// <summary>The record as its file holds it.</summary>
    public static byte[] ToFile(object data) => Seal.Put(Serialize(data));

    /// <summary>
    /// Nothing when there is no such file. In place of a damaged one comes its state of an earlier day, else nothing. A file that
    /// cannot be opened throws: it may be whole.
    /// </summary>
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

    /// <summary>A record that comes with the game. Nothing when there is no such file, or when it cannot be read.</summary>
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

    /// <summary>For good: no earlier state takes its place.</summary>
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
        // A new record of lists alone is empty, and older versions have saved it so.
        var isWhole = Seal.IsOn(file) ? Seal.Holds(file) : !RecordFiles.HasLostItsEnd(name) && (file.Length > 0 || Serialize(Activator.CreateInstance<T>()).Length == 0);
        if (!isWhole)
            throw new InvalidDataException("The record is not whole.");
        var record = Model.Deserialize<T>(file.AsMemory());
        return record is ICheckedRecord { IsPossible: false } ? throw new InvalidDataException("No game gets there.") : record;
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
