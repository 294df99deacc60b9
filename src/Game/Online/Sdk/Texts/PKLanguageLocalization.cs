using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>All texts of the game in one language, as read from a file.</summary>
public sealed class PKLanguageLocalization
{
    /// <summary>The beginning of the name of every file with translated texts. The code of the language follows it.</summary>
    public const string FilePrefix = "pellkit_localization_";

    [JsonProperty("hash")] public string Hash = "";
    [JsonProperty("language")] public string Language = "";
    [JsonProperty("strings")] public Dictionary<string, string?> Strings = [];

    [JsonIgnore] public string Key => $"{Language}-{Hash}";

    /// <summary>Returns the path of the texts for a language that ship with the game. Not every language has them.</summary>
    public static string ShippedPath(string code) => $"Pellkit/Localizations/{FilePrefix}{code}.json";

    /// <exception cref="JsonException">The text is not a valid table.</exception>
    public static PKLanguageLocalization Parse(string text) =>
        JsonConvert.DeserializeObject<PKLanguageLocalization>(text, new JsonSerializerSettings
        {
            NullValueHandling = NullValueHandling.Ignore,
            DateParseHandling = DateParseHandling.None,
        }) ?? throw new JsonException("It is empty.");
}
