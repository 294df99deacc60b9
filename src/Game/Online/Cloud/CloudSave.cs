using Lumora.Data;
using Lumora.Story;
using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>A whole cloud save as it was at one moment: its records as JSON texts, by key.</summary>
/// <param name="Id">Changes with every write. Empty when no game has written that gives its saves a name.</param>
/// <param name="Version">Of the game that wrote it, or empty.</param>
internal sealed record CloudSave(string Id, string Version, IReadOnlyDictionary<string, string> Records)
{
    /// <summary>Without these two nothing can be played on.</summary>
    public bool IsEmpty => !Records.ContainsKey(PlayerDataManager.StaticDataKey) || !Records.ContainsKey(NarrativeDataManager.StaticDataKey);

    /// <summary>
    /// Whether this game understands all of it. What a newer one has added would be gone after a restore, and after the next
    /// write in the cloud too.
    /// </summary>
    public bool IsUnderstood(IEnumerable<ICloudSavableData> managers)
    {
        var (own, writer) = (Lumora.Version.CurrentBuildVersion, new Velmoran.Version(Version));
        if (writer > own)
        {
            Log.Warning($"[Cloud Save] The cloud save was written by version {Version}.");
            return false;
        }

        // What an older version wrote may have been taken out of the game since.
        var (isOlder, known) = (writer < own, managers.ToDictionary(static manager => manager.NewDataKey));
        foreach (var (key, json) in Records)
        {
            // The boards of events are made only while those run. Their keys begin with the board's id.
            var manager = known.GetValueOrDefault(key) ?? known.Values.FirstOrDefault(manager => key.EndsWith(manager.OldDataKey, StringComparison.Ordinal));
            if (manager is null ? isOlder : CloudJson.Knows(manager.DataType, json, allMembers: !isOlder))
                continue;
            Log.Warning($"[Cloud Save] {key} holds what this version does not know.");
            return false;
        }
        return true;
    }

    /// <summary>Nothing when it is not there, or damaged.</summary>
    public object? Read(Type type, string key)
    {
        if (!Records.TryGetValue(key, out var json))
            return null;
        try
        {
            return CloudJson.Read(type, json);
        }
        catch (JsonException e)
        {
            Log.Error($"[Cloud Save] Read {key} skipped: unrecoverable deserialization error. {e.Message}");
            return null;
        }
    }

    public T? Read<T>(string key) where T : class => (T?)Read(typeof(T), key);
}
