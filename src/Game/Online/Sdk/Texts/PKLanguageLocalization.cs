using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>The texts of one language, as a table's file contains them.</summary>
public sealed class PKLanguageLocalization
{
    /// <summary>The beginning of the name of a table's file. The language's code follows it.</summary>
    public const string FilePrefix = "pellkit_localization_";

    [JsonProperty("hash")] public string Hash = "";
    [JsonProperty("language")] public string Language = "";
    [JsonProperty("strings")] public Dictionary<string, string?> Strings = [];

    [JsonIgnore] public string Key => $"{Language}-{Hash}";

    /// <summary>Returns the path of a language's table among the game's resources. Not every language has one.</summary>
    public static string ShippedPath(string code) => $"Pellkit/Localizations/{FilePrefix}{code}.json";

    /// <exception cref="JsonException">The text is not a valid table.</exception>
    public static PKLanguageLocalization Parse(string text) =>
        JsonConvert.DeserializeObject<PKLanguageLocalization>(text, new JsonSerializerSettings
        {
            NullValueHandling = NullValueHandling.Ignore,
            DateParseHandling = DateParseHandling.None,
        }) ?? throw new JsonException("It is empty.");
}
