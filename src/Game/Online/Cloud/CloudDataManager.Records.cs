using Lumora.Data;

namespace Lumora.Online;

/// <summary>
/// The managers of all records that are saved in the cloud, by their keys there. This part of the class depends on no feature: records are
/// used, and may be saved, before the writer to the server is set.
/// </summary>
public static partial class CloudDataManager
{
    private static readonly Dictionary<string, ICloudSavableData> DataMap = [];
    private static Func<ICloudSavableData, bool, Task>? _writer;
    private static Action? _waitingForWriter;

    /// <summary>A copy of the list of managers that have been used so far.</summary>
    public static IReadOnlyDictionary<string, ICloudSavableData> Instances => new Dictionary<string, ICloudSavableData>(DataMap);

    /// <summary>Adds a manager. Of two managers with the same key the later one counts.</summary>
    public static void RegisterInstance(string key, ICloudSavableData instance)
    {
        if (!string.IsNullOrEmpty(key))
            DataMap[key] = instance;
    }

    /// <summary>
    /// Sets the function that writes records to the cloud. It receives every record that is saved from then
    /// on, and at once those that were saved before.
    /// </summary>
    public static void SetWriter(Func<ICloudSavableData, bool, Task> writer)
    {
        _writer = writer;
        (var waiting, _waitingForWriter) = (_waitingForWriter, null);
        waiting.Raise();
    }

    internal static Task Write(ICloudSavableData record, bool force)
    {
        if (_writer is not null)
            return _writer(record, force);
        _waitingForWriter += () => Write(record, force).Forget();
        return Task.CompletedTask;
    }
}
