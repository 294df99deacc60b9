using Lumora.Data;

namespace Lumora.Online;

/// <summary>
/// Knows the managers of all records that are saved in the cloud, by the records' keys there. This part of the class depends on no feature of the
/// game, because records are saved before <see cref="SetWriter"/> is called.
/// </summary>
public static partial class CloudDataManager
{
    private static readonly Dictionary<string, ICloudSavableData> DataMap = [];
    private static Func<ICloudSavableData, bool, Task>? _writer;
    private static Action? _waitingForWriter;

    /// <summary>The managers of saved records that have been used so far, by their keys in the cloud. Each read returns a copy.</summary>
    public static IReadOnlyDictionary<string, ICloudSavableData> Instances => new Dictionary<string, ICloudSavableData>(DataMap);

    /// <summary>Adds the manager of a saved record. If another one has the same key in the cloud, the new one replaces it.</summary>
    public static void RegisterInstance(string key, ICloudSavableData instance)
    {
        if (!string.IsNullOrEmpty(key))
            DataMap[key] = instance;
    }

    /// <summary>
    /// Sets the function that writes records to the cloud. It is called for each record that is saved from now on, and at once for those that have
    /// been saved before.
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
