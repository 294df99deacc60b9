using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;

namespace Lumora.Localization;

/// <summary>A key with its texts in several languages. Templates refer to an entry by its key: <c>"_entry": "Common/Play"</c>.</summary>
public sealed class Entry : SettingsAsset, IMadeFromAddress
{
    private static Dictionary<string, string>? _english;

    public Filter Filter;
    public string? SelectedEnumName;
    public string? ValueEnum;
    public string? FilterValueString;
    public int FilterValueInt;
    public int Version;
    public string Guid = "";
    public string Key = null!;
    public string? GroupName;
    public List<TextEntry> Texts = [];

    /// <summary>A number that identifies the entry in this run. It changes from run to run, so it must not be saved.</summary>
    public int Id => Guid.GetHashCode();

    /// <summary>The text in the current language. It is null unless the entry belongs to the registered asset.</summary>
    public string? Value => TextLocalization.GetTranslations(Id);

    public SystemLanguage[] Languages => [.. Texts.Select(t => t.Language)];
    public List<SystemLanguage> NotEmptyLanguages => [.. Texts.Where(t => !string.IsNullOrEmpty(t.Value)).Select(t => t.Language)];

    public bool Changed
    {
        get => Texts.Exists(t => t.IsChanged);
        set => Texts.ForEach(t => t.IsChanged = value);
    }

    /// <summary>The text in one language. Setting it replaces an existing text, and never adds one.</summary>
    [DisallowNull]
    public TextEntry? this[SystemLanguage language]
    {
        get => Texts.Find(t => t.Language == language);
        set
        {
            if (Texts.FindIndex(t => t.Language == language) is >= 0 and var index)
                Texts[index] = value;
        }
    }

    public string? GetValue(params object?[] parameters) => TextLocalization.GetTranslations(Id, parameters);
    public string? GetValue(SystemLanguage language) => TextLocalization.GetTranslations(Id, language);
    public string? GetValue(SystemLanguage language, params object?[] parameters) => TextLocalization.GetTranslations(Id, language, parameters);

    public void Add(SystemLanguage language, string value = "") => Texts.Add(new(language, value));

    public void Remove(SystemLanguage language)
    {
        if (this[language] is { } text)
            Texts.Remove(text);
    }

    public void SetTexts(Dictionary<SystemLanguage, string> value)
    {
        foreach (var (language, text) in value)
            (this[language] ?? throw new ArgumentException($"{Key} has no text in {language}", nameof(value))).Value = text;
    }

    public override string ToString() => $"Key: {Key}";

    // The texts on screen come from the SDK. The English ones are loaded here only because they tell which placeholders a text has.
    void IMadeFromAddress.MakeFrom(string address)
    {
        _english ??= JsonConvert.DeserializeObject<Dictionary<string, string>>(Resources.ReadText("Texts/en.json") ?? "{}")!;
        Key = address;
        Guid = new Guid(MD5.HashData(Encoding.UTF8.GetBytes(address))).ToString();
        Add(SystemLanguage.English_en, _english.GetValueOrDefault(address, ""));
        Changed = false;
    }
}
