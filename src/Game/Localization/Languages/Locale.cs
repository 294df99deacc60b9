namespace Lumora.Localization;

/// <summary>Finds the device's language among the supported ones, and converts language codes.</summary>
public static class Locale
{
    /// <param name="code">A code such as "en" or "pt_BR". Letter case matters.</param>
    public static SystemLanguage String2Language(string code) =>
        Enum.GetValues<SystemLanguage>().FirstOrDefault(language => CodeOf(language) == code, SystemLanguage.Unknown);

    /// <summary>Returns the code of a language, such as "pt_BR" for Brazilian Portuguese. It returns null for
    /// <see cref="SystemLanguage.Unknown"/>.</summary>
    public static string? CodeOf(SystemLanguage language) => language.ToString().Split('_', 2) is [_, var code] ? code : null;

    /// <summary>Returns the device's language with its country if that is supported, otherwise without it, and otherwise
    /// <see cref="SystemLanguage.Unknown"/>.</summary>
    public static SystemLanguage GetSystemLanguage()
    {
        // A script may stand between language and country, as in "zh-Hans-CN".
        var parts = Device.Locale.Split('-', '_');
        if (parts[0].Length < 2)
            return SystemLanguage.Unknown;

        var code = Array.Find(parts[1..], p => p.Length == 2) is { } country ? $"{parts[0]}_{country}" : parts[0];
        return Supported(code) ?? Supported(code[..2]) ?? SystemLanguage.Unknown;
    }

    private static SystemLanguage? Supported(string code) =>
        String2Language(code) is not SystemLanguage.Unknown and var language && TextLocalization.IsSupportedLanguage(language) ? language : null;
}
