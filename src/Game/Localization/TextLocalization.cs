using System.Globalization;
using Lumora.Online;

namespace Lumora.Localization;

/// <summary>Finds texts by their keys, such as "Common/DayHour", in the publisher's SDK and in its language. The registered <see cref="Asset"/>, if
/// there is one, knows the key of an id, and has the texts for lookups in a given language.</summary>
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

    /// <summary>The current language. If none has been set, the first read takes that of the SDK and raises <see cref="LanguageChanged"/>.</summary>
    public static SystemLanguage Language
    {
        get
        {
            if (_language is null)
                InitLanguage(Pellkit.getCurrentLanguage().ToSystemLanguage(), true);
            return _language!.Value;
        }
    }

    /// <summary>Caches the entries of the registered asset. It stops at an entry that repeats an id or a key.</summary>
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

    /// <summary>Sets the language, which determines fonts and shaping, and updates all labels. The texts themselves stay in the language of the
    /// SDK.</summary>
    public static void InitLanguage(SystemLanguage language, bool isForced)
    {
        if (!isForced && _language == language)
            return;
        _language = language;
        Font.Language = Locale.CodeOf(language)?[..2] ?? "en";
        LanguageChanged.Raise(language);
    }

    /// <summary>Returns the text of a key, neither formatted nor shaped. If the key is unknown, it returns the key.</summary>
    public static string GetTranslations(string key) => Pellkit.getLocalizedString(key);

    /// <summary>Returns the formatted text of a key, shaped if the language is Arabic. It throws if there are too few parameters.</summary>
    public static string GetTranslations(string key, params object?[] parameters)
    {
        var language = Language;
        return Shaped(string.Format(CultureInfo.CurrentCulture, GetTranslations(key), parameters), language);
    }

    public static string? GetTranslations(int keyId) => KeyOf(keyId) is { } key ? GetTranslations(key) : null;
    public static string? GetTranslations(int keyId, params object?[] parameters) => KeyOf(keyId) is { } key ? GetTranslations(key, parameters) : null;

    /// <summary>Returns the registered asset's text. If the asset lacks the language, it returns the SDK's text in the SDK's language.</summary>
    public static string? GetTranslations(int key, SystemLanguage language) =>
        IsSupportedLanguage(language) ? Shaped(TranslationStorage[key][language], language) : GetTranslations(key);

    /// <summary>Returns the formatted text. The part behind the colon of a placeholder counts as a name, not as a format.</summary>
    public static string? GetTranslations(int key, SystemLanguage language, params object?[] parameters)
    {
        // Shaping comes last, because it would reverse placeholders such as {0:count:int}.
        if (IsSupportedLanguage(language))
            return Shaped(string.Format(ParameterFormatter, TranslationStorage[key][language], parameters), language);
        return GetTranslations(key) is { } text ? string.Format(ParameterFormatter, text, parameters) : null;
    }

    public static bool ContainsKey(int key) => TranslationStorage.ContainsKey(key);
    public static bool ContainsKey(string key) => TranslationStorageByStringKey.ContainsKey(key);
    public static bool IsSupportedLanguage(SystemLanguage language) => SupportedLanguage.Contains(language);

    /// <param name="languageName">A name such as "English_en".</param>
    public static SystemLanguage GetLanguageByName(string languageName) =>
        Enum.GetValues<SystemLanguage>().FirstOrDefault(language => language.ToString() == languageName, SystemLanguage.Unknown);

    private static string Shaped(string text, SystemLanguage language) => language == SystemLanguage.Arabic_ar_AE ? ArabicShaping.Shape(text) : text;

    private static string? KeyOf(int keyId)
    {
        if (!Keys.TryGetValue(keyId, out var key))
            Log.Warning($"[Localization] KeyId {keyId} is not found");
        return key;
    }

    /// <summary>The texts of one entry. The text in the default language replaces those that are missing or empty.</summary>
    private sealed class CashedEntry(Entry entry, SystemLanguage defaultLanguage)
    {
        private readonly Dictionary<SystemLanguage, string> _localizationValues =
            entry.Texts.Where(t => !string.IsNullOrEmpty(t.Value)).DistinctBy(t => t.Language).ToDictionary(t => t.Language, t => t.Value!);

        public string this[SystemLanguage language] =>
            _localizationValues.GetValueOrDefault(language) ?? _localizationValues.GetValueOrDefault(defaultLanguage, "");
    }
}
