/*
 * Keeps one table of texts per language in order of preference and looks keys up in them.
 * SetupLocalMessages fills _tables from the game's resources; SetupRemoteMessages later maps
 * delivered files to language codes, and Resolve chooses between the delivered and the present
 * table for each preferred language. Both steps ask the bridge for the languages and add to
 * _summary, which the remote step sends, so the local step has to run first. Lookups read whatever
 * _tables holds at that moment.
 */
using Newtonsoft.Json;

namespace Lumora.Online;

/// <summary>
/// The translated texts, with those in the player's language first. At the start they are the ones that ship with the game. Newer ones from the data
/// folder can replace them later.
/// </summary>
public sealed class PKLocalizationService
{
    private const string Tag = "[PKLocalizationService]";

    private static readonly string[] Placeholders = ["{1}", "{2}", "{3}", "{4}", "{5}"];
    private static PKLocalizationService? _instance;

    /// <summary>A description of which texts have been loaded and replaced. It is sent as a report at the end.</summary>
    private string _summary = "";
    /// <summary>
    /// The order is the order of preference, and lookups depend on it. ReplaceTables puts a new
    /// list here instead of changing the old one, so a list obtained earlier from LocalizedMessages
    /// does not show the delivered tables.
    /// </summary>
    private List<PKLanguageLocalization> _tables = [];

    public static PKLocalizationService Instance => _instance ??= new();

    public IReadOnlyList<PKLanguageLocalization> LocalizedMessages => _tables;

    /// <summary>
    /// Returns the text for a key in the first language that has one. If no language knows the key, the key itself is returned. If all texts for it
    /// are empty, the result is empty.
    /// </summary>
    public (string Text, bool IsEnglish) GetLocalizedMessage(string key, params ReadOnlySpan<string?> values)
    {
        var isKnown = false;
        foreach (var table in _tables)
        {
            // The operator evaluates its right side even when isKnown is already true, so text
            // comes from the current table. An empty text marks the key as known but lets the
            // search go on: if German has "" and English has "Level {1}", the value "7" gives
            // "Level 7" and IsEnglish is true.
            isKnown |= table.Strings.TryGetValue(key, out var text);
            if (!string.IsNullOrEmpty(text))
                return (Substitute(text, values), table.Language.StartsWith("en", StringComparison.Ordinal));
        }
        if (PellkitDebug.IsOn)
            PellkitDebug.Log(isKnown
                ? $"{Tag} GetLocalizedMessage Key '{key}' not found in any localization. Returning original code."
                : $"{Tag} Key '{key}' not found. Returning code.");
        return isKnown ? ("", true) : (key, false);
    }

    /// <summary>
    /// Appends to _tables without clearing it, so a second call would add the shipped tables again.
    /// </summary>
    public void SetupLocalMessages()
    {
        var codes = PrioritizedLanguages();
        if (codes.Length == 0)
        {
            PellkitDebug.Log($"{Tag} No prioritized languages provided.");
            codes = ["en"];
        }
        else
        {
            PellkitDebug.Log($"{Tag} Priority languages: {string.Join(", ", codes)}");
            _summary += $"priority: {string.Join(", ", codes)} / ";
        }
        foreach (var code in codes)
            AddShipped(code);
        NoteFinished("local");
    }

    /// <param name="data">The paths of the delivered tables, as a JSON array. When they cannot be read, the present tables stay in use.</param>
    public void SetupRemoteMessages(string data)
    {
        PellkitDebug.Log($"{Tag} Remote localization data: {data}");
        try
        {
            ReplaceTables(PathsByLanguage(data));
            // Sent even when no table was replaced, because unreadable data gives an empty
            // dictionary and not an exception.
            Pellkit.trackEvent("pk_localization_vantor", _summary);
        }
        catch (Exception e)
        {
            PellkitDebug.LogError($"{Tag} SetupRemoteMessages error: {e}");
        }
    }

    // The placeholders are replaced one after the other, so a value may itself contain a later placeholder.
    private static string Substitute(string text, ReadOnlySpan<string?> values)
    {
        // The first value belongs to {1}. A null value leaves its placeholder in the text, so "{1}
        // of {2}" with null and "9" becomes "{1} of 9". There must be no value other than null
        // beyond the fifth, because Placeholders ends there.
        for (var i = 0; i < values.Length; i++)
            if (values[i] is { } value)
                text = text.Replace(Placeholders[i], value);
        return text;
    }

    /// <summary>
    /// A missing answer, an empty one and invalid JSON all give an empty array. SetupLocalMessages
    /// then falls back to English, while ReplaceTables keeps the present tables.
    /// </summary>
    private static string[] PrioritizedLanguages()
    {
        try
        {
            return JsonConvert.DeserializeObject<string[]>(PKBridgeManager.Instance.GetPrioritizedLanguages() ?? "") ?? [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    private static Dictionary<string, string> PathsByLanguage(string data)
    {
        string[] paths = [];
        try
        {
            paths = JsonConvert.DeserializeObject<string[]>(data) ?? [];
        }
        catch (JsonException e)
        {
            PellkitDebug.LogError($"{Tag} Failed to parse remote data JSON: {e.Message}");
        }

        var found = new Dictionary<string, string>();
        foreach (var path in paths)
        {
            // The rest of the name after the prefix is the language code, so
            // "pellkit_localization_de.json" is stored under "de". If two paths have the same
            // code, the later one wins. A null path gives a null name and is logged as invalid.
            if (Path.GetFileNameWithoutExtension(path) is { } name && name.StartsWith(PKLanguageLocalization.FilePrefix, StringComparison.Ordinal))
                found[name[PKLanguageLocalization.FilePrefix.Length..]] = path;
            else
                PellkitDebug.LogError($"{Tag} Invalid filename format: {path}");
        }
        if (found.Count == 0)
            PellkitDebug.LogWarning(paths.Length == 0 ? $"{Tag} Remote localization paths are empty." : $"{Tag} No valid remote localization paths found.");
        return found;
    }

    private static PKLanguageLocalization? ReadDelivered(string path)
    {
        var text = PKFiles.ReadText(path);
        if (text is null)
            PellkitDebug.LogWarning($"{Tag} File not exist: {path}");
        try
        {
            // A missing file is parsed as empty text, for which Parse throws a JsonException, so
            // it ends in the same null result as a broken file.
            return PKLanguageLocalization.Parse(text ?? "");
        }
        catch (JsonException)
        {
            PellkitDebug.LogError($"{Tag} Can't parse remote '{path}'");
            return null;
        }
    }

    private void AddShipped(string code)
    {
        var path = PKLanguageLocalization.ShippedPath(code);
        try
        {
            if (Resources.ReadText(path) is not { } text)
            {
                PellkitDebug.LogWarning($"{Tag} Resource for '{code}' not found at '{path}'");
                return;
            }
            // The table keeps the language written in its file. Resolve finds it later only if
            // that equals the requested code exactly.
            _tables.Add(PKLanguageLocalization.Parse(text));
            PellkitDebug.Log($"{Tag} Loaded from resources: {_tables[^1].Key}");
        }
        catch (Exception e)
        {
            // A failure costs this one language; the loop in SetupLocalMessages goes on with the
            // next code.
            PellkitDebug.LogError($"{Tag} [AddLang] Error with language '{code}': {e.Message}");
        }
    }

    private void ReplaceTables(Dictionary<string, string> paths)
    {
        if (paths.Count == 0)
            return;
        var codes = PrioritizedLanguages();
        if (codes.Length == 0)
        {
            PellkitDebug.LogWarning($"{Tag} Priority languages is empty.");
            return;
        }
        // Resolve still searches the old list here, because the field is assigned after the new
        // one is complete. If it throws, the old tables stay. Languages that are no longer
        // preferred drop out, and those without a table are skipped.
        _tables = [.. codes.Select(code => Resolve(code, paths.GetValueOrDefault(code))).OfType<PKLanguageLocalization>()];
        NoteFinished("remote");
    }

    private PKLanguageLocalization? Resolve(string code, string? path)
    {
        var current = _tables.Find(table => table.Language == code);
        if (path is not null && ReadDelivered(path) is { } delivered)
        {
            // The hashes decide, not the texts: a delivered table with changed texts but the same
            // hash is discarded in favour of the present one. Without a present table the
            // delivered one counts as updated.
            var isSame = delivered.Hash == current?.Hash;
            PellkitDebug.Log(isSame
                ? $"{Tag} Localization '{code}' with hash '{delivered.Hash}' is relevant."
                : $"{Tag} Localization '{code}' updated to hash '{delivered.Hash}'");
            _summary += $"loc {code} {(isSame ? "relevant" : "updated")} / ";
            // The code from the file name replaces the language in the file, so that a later
            // search by code finds this table.
            delivered.Language = code;
            return isSame ? current : delivered;
        }
        if (current is not null)
        {
            PellkitDebug.Log($"{Tag} Fallback keep existing '{current.Key}' (no remote).");
            return current;
        }
        PellkitDebug.LogWarning($"{Tag} No localization for '{code}' in remote or local.");
        _summary += $"no loc '{code}' / ";
        return null;
    }

    private void NoteFinished(string step)
    {
        var keys = string.Join(", ", _tables.Select(table => table.Key));
        PellkitDebug.Log($"{Tag} Setup {step} finished: {keys}");
        _summary += $"{step}: {keys} / ";
    }
}
