namespace Lumora.Localization;

/// <summary>Finds the device's language among those of the localization asset.</summary>
public static class Locale
{
    /// <param name="code">Such as "en" or "pt_BR", in exactly this letter case.</param>
    public static SystemLanguage String2Language(string code) =>
        Enum.GetValues<SystemLanguage>().FirstOrDefault(language => CodeOf(language) == code, SystemLanguage.Unknown);

    /// <summary>"pt_BR" for Brazilian Portuguese. Null for <see cref="SystemLanguage.Unknown"/>.</summary>
    public static string? CodeOf(SystemLanguage language) => language.ToString().Split('_', 2) is [_, var code] ? code : null;

    /// <summary>The device's language with its country where that is supported, else without, else unknown.</summary>
    public static SystemLanguage GetSystemLanguage()
    {
        // Between language and country a script may stand, as in "zh-Hans-CN".
        var parts = Device.Locale.Split('-', '_');
        if (parts[0].Length < 2)
            return SystemLanguage.Unknown;

        var code = Array.Find(parts[1..], p => p.Length == 2) is { } country ? $"{parts[0]}_{country}" : parts[0];
        return Supported(code) ?? Supported(code[..2]) ?? SystemLanguage.Unknown;
    }

    private static SystemLanguage? Supported(string code) =>
        String2Language(code) is not SystemLanguage.Unknown and var language && TextLocalization.IsSupportedLanguage(language) ? language : null;
}
