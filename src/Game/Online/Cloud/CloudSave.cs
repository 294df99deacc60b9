using Lumora.Data;
using Lumora.Story;
using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>A whole cloud save, with all records as JSON by their keys.</summary>
/// <param name="Id">The name of the save, which changes with every write. Empty when it was written by a version that did not name its saves.</param>
/// <param name="Version">The version of the game that has written the save, or an empty text.</param>
internal sealed record CloudSave(string Id, string Version, IReadOnlyDictionary<string, string> Records)
{
    /// <summary>Whether the cloud save lacks the record of the player or that of the stories, without which the game cannot go on from it.</summary>
    public bool IsEmpty => !Records.ContainsKey(PlayerDataManager.StaticDataKey) || !Records.ContainsKey(NarrativeDataManager.StaticDataKey);

    /// <summary>
    /// Whether this version of the game knows everything in the cloud save. If not, what a newer version has added would be lost by restoring it.
    /// </summary>
    public bool IsUnderstood(IEnumerable<ICloudSavableData> managers)
    {
        var (own, writer) = (Lumora.Version.CurrentBuildVersion, new Velmoran.Version(Version));
        if (writer > own)
        {
            Log.Warning($"[Cloud Save] The cloud save was written by version {Version}.");
            return false;
        }

        // Records and members from an older version may have been removed from the game since.
        var (isOlder, known) = (writer < own, managers.ToDictionary(static manager => manager.NewDataKey));
        foreach (var (key, json) in Records)
        {
            // The boards of events are only built while these run. Their keys begin with the board's id.
            var manager = known.GetValueOrDefault(key) ?? known.Values.FirstOrDefault(manager => key.EndsWith(manager.OldDataKey, StringComparison.Ordinal));
            if (manager is null ? isOlder : CloudJson.Knows(manager.DataType, json, allMembers: !isOlder))
                continue;
            Log.Warning($"[Cloud Save] {key} holds what this version does not know.");
            return false;
        }
        return true;
    }

    /// <summary>Returns one record of the cloud save. Null when it is missing or damaged.</summary>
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
