using System.Globalization;
using Newtonsoft.Json;

namespace Lumora.Localization;

/// <summary>Texts by key, such as "Common/DayHour".</summary>
public static class TextLocalization
{
    private static Dictionary<string, string>? _texts;

    private static Dictionary<string, string> Texts =>
        _texts ??= Resources.ReadText("Texts/en.json") is { } json ? JsonConvert.DeserializeObject<Dictionary<string, string>>(json)! : [];

    /// <summary>Null when the key has no text.</summary>
    public static string? GetTranslations(string key) => Texts.GetValueOrDefault(key);

    public static string GetTranslations(string key, params object[] parameters) =>
        string.Format(CultureInfo.CurrentCulture, GetTranslations(key) ?? "", parameters);
}
