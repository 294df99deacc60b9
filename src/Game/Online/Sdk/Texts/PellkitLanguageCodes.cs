using static Lumora.Online.PellkitLanguage;

namespace Lumora.Online;

/// <summary>Converts between the languages of the publisher's SDK and codes such as "zh-Hans".</summary>
public static class PellkitLanguageCodes
{
    private static readonly Dictionary<string, PellkitLanguage> Languages = new(StringComparer.OrdinalIgnoreCase)
    {
        ["af"] = Afrikaans,
        ["ar"] = Arabic,
        ["eu"] = Basque,
        ["be"] = Belarusian,
        ["bg"] = Bulgarian,
        ["ca"] = Catalan,
        ["zh"] = Chinese,
        ["cs"] = Czech,
        ["da"] = Danish,
        ["nl"] = Dutch,
        ["en"] = English,
        ["et"] = Estonian,
        ["fo"] = Faroese,
        ["fi"] = Finnish,
        ["fr"] = French,
        ["de"] = German,
        ["el"] = Greek,
        ["he"] = Hebrew,
        ["hu"] = Hungarian,
        ["is"] = Icelandic,
        ["id"] = Indonesian,
        ["it"] = Italian,
        ["ja"] = Japanese,
        ["ko"] = Korean,
        ["lv"] = Latvian,
        ["lt"] = Lithuanian,
        ["no"] = Norwegian,
        ["pl"] = Polish,
        ["pt"] = Portuguese,
        ["ro"] = Romanian,
        ["ru"] = Russian,
        ["hr"] = SerboCroatian,
        ["sk"] = Slovak,
        ["sl"] = Slovenian,
        ["es"] = Spanish,
        ["sv"] = Swedish,
        ["th"] = Thai,
        ["tr"] = Turkish,
        ["uk"] = Ukrainian,
        ["vi"] = Vietnamese,
        ["zh-Hans"] = ChineseSimplified,
        ["zh-Hant"] = ChineseTraditional,
        ["hi"] = Hindi,
    };

    /// <summary>
    /// Returns the language of a code such as "zh-Hans". If the whole code is unknown, its first part counts, and
    /// then English. Without a code the result is Unknown.
    /// </summary>
    public static PellkitLanguage ToLanguage(string? code)
    {
        if (string.IsNullOrWhiteSpace(code))
            return Unknown;
        var parts = code.Trim().Split(['-', '_'], StringSplitOptions.RemoveEmptyEntries);
        return Languages.TryGetValue(string.Join('-', parts), out var language) ? language
            : Languages.GetValueOrDefault(parts.FirstOrDefault(""), English);
    }

    public static string ToCode(this PellkitLanguage language) =>
        Languages.FirstOrDefault(entry => entry.Value == language).Key?.ToLowerInvariant().Replace('-', '_') ?? "en";
}
