using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>The texts of one language, as a table's file holds them.</summary>
public sealed class PKLanguageLocalization
{
    /// <summary>The name of a table's file is this and the language's code.</summary>
    public const string FilePrefix = "pellkit_localization_";

    [JsonProperty("hash")] public string Hash = "";
    [JsonProperty("language")] public string Language = "";
    [JsonProperty("strings")] public Dictionary<string, string?> Strings = [];

    [JsonIgnore] public string Key => $"{Language}-{Hash}";

    /// <summary>Where a language's table lies among the resources, if it ships.</summary>
    public static string ShippedPath(string code) => $"Pellkit/Localizations/{FilePrefix}{code}.json";

    /// <exception cref="JsonException">It is no table.</exception>
    public static PKLanguageLocalization Parse(string text) =>
        JsonConvert.DeserializeObject<PKLanguageLocalization>(text, new JsonSerializerSettings
        {
            NullValueHandling = NullValueHandling.Ignore,
            DateParseHandling = DateParseHandling.None,
        }) ?? throw new JsonException("It is empty.");
}
