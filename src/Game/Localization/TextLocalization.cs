using System.Globalization;
using Lumora.Online;

namespace Lumora.Localization;

/// <summary>
/// Texts by key, such as "Common/DayHour", from the publisher's SDK and in the SDK's language. Lookups by id go
/// through the entries of the registered <see cref="Asset"/>, if there is one.
/// </summary>
public static class TextLocalization
{
    private static readonly Dictionary<int, CashedEntry> TranslationStorage = [];
    private static readonly Dictionary<string, CashedEntry> TranslationStorageByStringKey = [];
    private static readonly Dictionary<int, string> Keys = [];
    private static readonly ParameterFormatter ParameterFormatter = new();
    private static SystemLanguage? _language;

    public static event Action<SystemLanguage>? LanguageChanged;

    /// <summary>The languages of the registered asset.</summary>
    public static IReadOnlyList<SystemLanguage> SupportedLanguage { get; private set; } = [];

    /// <summary>Until one is set, the first read takes the SDK's and raises <see cref="LanguageChanged"/>.</summary>
    public static SystemLanguage Language
    {
        get
        {
            if (_language is null)
                InitLanguage(Pellkit.getCurrentLanguage().ToSystemLanguage(), true);
            return _language!.Value;
        }
    }

    /// <summary>Caches the registered asset, up to an entry that repeats an id or a key.</summary>
    public static void RuntimeInitialization()
    {
        if (Asset.Instance is not { } asset)
            return;
        SupportedLanguage = asset.Languages;
        foreach (var entry in asset.Entries)
        {
            if (ContainsKey(entry.Id) || ContainsKey(entry.Key))
            {
                Log.Error($"[Localization] {entry.Key} repeats the id or key of an earlier entry");
                return;
            }
            TranslationStorage[entry.Id] = TranslationStorageByStringKey[entry.Key] = new(entry, asset.DefaultLanguage);
            Keys[entry.Id] = entry.Key;
        }
    }

    /// <summary>Chooses fonts and shaping and has every label ask anew. The words stay those of the SDK's tables.</summary>
    public static void InitLanguage(SystemLanguage language, bool isForced)
    {
        if (!isForced && _language == language)
            return;
        _language = language;
        Font.Language = Locale.CodeOf(language)?[..2] ?? "en";
        LanguageChanged.Raise(language);
    }

    /// <summary>Neither formatted nor shaped. A key that no table knows comes back itself.</summary>
    public static string GetTranslations(string key) => Pellkit.getLocalizedString(key);

    /// <summary>Formatted, and shaped in Arabic. Too few parameters throw.</summary>
    public static string GetTranslations(string key, params object?[] parameters)
    {
        var language = Language;
        return Shaped(string.Format(CultureInfo.CurrentCulture, GetTranslations(key), parameters), language);
    }

    public static string? GetTranslations(int keyId) => KeyOf(keyId) is { } key ? GetTranslations(key) : null;
    public static string? GetTranslations(int keyId, params object?[] parameters) => KeyOf(keyId) is { } key ? GetTranslations(key, parameters) : null;

    /// <summary>The asset's own text. For a language that the asset lacks, the SDK's text in the SDK's language.</summary>
    public static string? GetTranslations(int key, SystemLanguage language) =>
        IsSupportedLanguage(language) ? Shaped(TranslationStorage[key][language], language) : GetTranslations(key);

    /// <summary>Here the part behind a placeholder's colon is a name, not a format.</summary>
    public static string? GetTranslations(int key, SystemLanguage language, params object?[] parameters)
    {
        // Shaping comes last: it would turn {0:count:int} round.
        if (IsSupportedLanguage(language))
            return Shaped(string.Format(ParameterFormatter, TranslationStorage[key][language], parameters), language);
        return GetTranslations(key) is { } text ? string.Format(ParameterFormatter, text, parameters) : null;
    }

    public static bool ContainsKey(int key) => TranslationStorage.ContainsKey(key);
    public static bool ContainsKey(string key) => TranslationStorageByStringKey.ContainsKey(key);
    public static bool IsSupportedLanguage(SystemLanguage language) => SupportedLanguage.Contains(language);

    /// <param name="languageName">Such as "English_en".</param>
    public static SystemLanguage GetLanguageByName(string languageName) =>
        Enum.GetValues<SystemLanguage>().FirstOrDefault(language => language.ToString() == languageName, SystemLanguage.Unknown);

    private static string Shaped(string text, SystemLanguage language) => language == SystemLanguage.Arabic_ar_AE ? ArabicShaping.Shape(text) : text;

    private static string? KeyOf(int keyId)
    {
        if (!Keys.TryGetValue(keyId, out var key))
            Log.Warning($"[Localization] KeyId {keyId} is not found");
        return key;
    }

    /// <summary>The texts of one entry. That of the default language stands in for empty and missing ones.</summary>
    private sealed class CashedEntry(Entry entry, SystemLanguage defaultLanguage)
    {
        private readonly Dictionary<SystemLanguage, string> _localizationValues =
            entry.Texts.Where(t => !string.IsNullOrEmpty(t.Value)).DistinctBy(t => t.Language).ToDictionary(t => t.Language, t => t.Value!);

        public string this[SystemLanguage language] =>
            _localizationValues.GetValueOrDefault(language) ?? _localizationValues.GetValueOrDefault(defaultLanguage, "");
    }
}
