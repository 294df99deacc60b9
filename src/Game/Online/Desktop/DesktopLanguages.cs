namespace Lumora.Online;

/// <summary>Finds out which languages the player reads, and which translations the data folder contains for them.</summary>
public static class DesktopLanguages
{
    public const string DownloadFolder = $"{PellkitBridge.Folder}/localizations";

    /// <summary>
    /// Returns the codes of the player's languages: the one that is set in the game or else that of the
    /// system, and then English, which has every text.
    /// </summary>
    public static string[] Prioritized() =>
        (TableCode(Preferences.GetText(PellkitConfig.OverrideLanguageKey)) ?? TableCode(Device.Locale)) is { } code and not "en" ? [code, "en"] : ["en"];

    /// <summary>Returns the full paths of the files with translations in the data folder.</summary>
    public static string[] Downloaded() =>
        DataFolder.Path is { } folder ? [.. DataFolder.List($"{DownloadFolder}/*").Select(name => Path.GetFullPath(Path.Combine(folder, name)))] : [];

    // Returns the language of a locale, such as "de" for "de-DE". It becomes part of a file name, so only letters are allowed.
    private static string? TableCode(string locale) =>
        locale.Trim().Split('-', '_')[0] is { Length: 2 or 3 } code && code.All(char.IsAsciiLetter) ? code.ToLowerInvariant() : null;
}
