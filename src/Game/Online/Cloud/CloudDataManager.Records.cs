using Lumora.Data;

namespace Lumora.Online;

/// <summary>
/// Knows every record that goes to the cloud, by its key there. This part knows no feature: records are used, and may be saved,
/// before the one who writes to the server stands.
/// </summary>
public static partial class CloudDataManager
{
    private static readonly Dictionary<string, ICloudSavableData> DataMap = [];
    private static Func<ICloudSavableData, bool, Task>? _writer;
    private static Action? _waitingForWriter;

    /// <summary>A copy, of those that have been used so far.</summary>
    public static IReadOnlyDictionary<string, ICloudSavableData> Instances => new Dictionary<string, ICloudSavableData>(DataMap);

    /// <summary>Of two managers with one key the later one counts.</summary>
    public static void RegisterInstance(string key, ICloudSavableData instance)
    {
        if (!string.IsNullOrEmpty(key))
            DataMap[key] = instance;
    }

    /// <summary>It gets every record that is saved, and at once those that were saved before.</summary>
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
