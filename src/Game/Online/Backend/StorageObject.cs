using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Lumora.Online;

/// <summary>One record at the server. The permission 1 leaves it to its owner alone.</summary>
/// <param name="Value">A JSON text.</param>
[JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy), ItemRequired = Required.Always)]
internal sealed record StorageObject(string Collection, string Key, string Value, int PermissionRead = 1, int PermissionWrite = 1)
{
    // Required: an answer of another shape must not read as "nothing stored".
    [JsonObject(NamingStrategyType = typeof(SnakeCaseNamingStrategy), ItemRequired = Required.Always)]
    public sealed record List(List<StorageObject> Objects);
}
