using System.Text.RegularExpressions;

namespace Lumora.Localization;

/// <summary>The base of components that show the text of one entry.</summary>
public abstract partial class BaseLocalizableText : Component
{
    public abstract string? TextValue { get; set; }
    public abstract Entry? Entry { get; set; }

    /// <summary>Shows the text that the entry itself stores. If the entry has none in this language, nothing changes.</summary>
    public void SetLanguage(SystemLanguage language)
    {
        if (Entry == null || Entry[language] is not { } text)
            return;
        TextValue = language == SystemLanguage.Arabic_ar_AE ? ArabicShaping.Shape(WithHinduDigitsWithoutMarks(text.Value ?? "")) : text.Value;
    }

    private static string WithHinduDigitsWithoutMarks(string text) => TagDigitOrMark().Replace(text, found => found.Value switch
    {
        [>= '0' and <= '9' and var digit] => ((char)('\u0660' + digit - '0')).ToString(),
        [_] => "",
        var tag => tag,
    });

    [GeneratedRegex("<[^<>]*>|[0-9\u064B-\u065F\u0670]")]
    private static partial Regex TagDigitOrMark();
}
