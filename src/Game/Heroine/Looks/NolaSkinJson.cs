using Newtonsoft.Json;

namespace Lumora.Heroine;

/// <summary>A look as JSON. Its ids come from outside: look them up in the catalogue, and use them for nothing else.</summary>
public sealed class NolaSkinJson
{
    [JsonProperty(Required = Required.DisallowNull)]
    public NolaSkinItemJson[] Items = [];

    public string ToJson(bool prettyPrint = false) => JsonConvert.SerializeObject(this, prettyPrint ? Formatting.Indented : Formatting.None);

    /// <summary>Reads a look. Null, with an error in the log, for a text that holds none.</summary>
    public static NolaSkinJson? FromJson(string? json)
    {
        try
        {
            return JsonConvert.DeserializeObject<NolaSkinJson>(json ?? "") ?? throw new JsonException("The text is empty");
        }
        catch (JsonException e)
        {
            Log.Error($"The look cannot be read: {e.Message}");
            return null;
        }
    }
}

public readonly record struct NolaSkinItemJson(SkinCategory Category, string Id);
