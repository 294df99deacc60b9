namespace Lumora.Online;

/// <summary>Which languages the player reads, and which tables for them lie in the data folder.</summary>
public static class DesktopLanguages
{
    public const string DownloadFolder = $"{PellkitBridge.Folder}/localizations";

    /// <summary>The saved language, else the machine's; and English, which has every text, at the end.</summary>
    public static string[] Prioritized() =>
        (TableCode(Preferences.GetText(PellkitConfig.OverrideLanguageKey)) ?? TableCode(Device.Locale)) is { } code and not "en" ? [code, "en"] : ["en"];

    /// <summary>Full paths.</summary>
    public static string[] Downloaded() =>
        DataFolder.Path is { } folder ? [.. DataFolder.List($"{DownloadFolder}/*").Select(name => Path.GetFullPath(Path.Combine(folder, name)))] : [];

    // "de" of "de-DE". It becomes part of a file's name, so nothing but letters will do.
    private static string? TableCode(string locale) =>
        locale.Trim().Split('-', '_')[0] is { Length: 2 or 3 } code && code.All(char.IsAsciiLetter) ? code.ToLowerInvariant() : null;
}
