using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Lumora.Online;

/// <summary>One record at the server. The permission 1 leaves it to its owner alone.</summary>
/// <param name="Value">A JSON text.</param>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy), ItemRequired = Required.Always)]
internal sealed record StorageObject(string Collection, string Key, string Value, int PermissionRead = 1, int PermissionWrite = 1)
{
    // Required: an answer of another shape must not read as "nothing stored".
    /// <summary>All objects of a collection at one moment, and whose game they are.</summary>
    [JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy), ItemRequired = Required.Always)]
    public sealed record Whole(List<StorageObject> Objects, SaveName Save);

    [JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy), ItemRequired = Required.Always)]
    public sealed record SaveName(string Id, string Version);

    /// <param name="Known">The names that this game takes for its own: under any other the server refuses the write.</param>
    /// <param name="IsWhole">Nothing of what was there before stays.</param>
    [JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy), ItemRequired = Required.Always)]
    public sealed record NamedSave(string Id, string Version, string[] Known, bool IsWhole);

    [JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy), ItemRequired = Required.Always)]
    public sealed record Write(List<StorageObject> Objects, NamedSave Save);
}
