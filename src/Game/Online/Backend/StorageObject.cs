using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Lumora.Online;

/// <summary>One saved record in the cloud save, as the server stores it. The permission 1 means that only its owner can read or write it.</summary>
/// <param name="Value">The record as a JSON text.</param>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy), ItemRequired = Required.Always)]
internal sealed record StorageObject(string Collection, string Key, string Value, int PermissionRead = 1, int PermissionWrite = 1)
{
    // All members are required, so that an answer of another form is not read as an empty save.
    /// <summary>All records of a cloud save as they were at the same moment, with the name of that save.</summary>
    [JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy), ItemRequired = Required.Always)]
    public sealed record Whole(List<StorageObject> Objects, SaveName Save);

    [JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy), ItemRequired = Required.Always)]
    public sealed record SaveName(string Id, string Version);

    /// <param name="Known">The names of this game's own saves. If the present save has another name, the server refuses the write.</param>
    /// <param name="IsWhole">Whether all records that were there before are removed.</param>
    [JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy), ItemRequired = Required.Always)]
    public sealed record NamedSave(string Id, string Version, string[] Known, bool IsWhole);

    [JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy), ItemRequired = Required.Always)]
    public sealed record Write(List<StorageObject> Objects, NamedSave Save);
}
