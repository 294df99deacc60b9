/*
 * Maps languages and text names through two fixed tables, which are scanned from the top at each
 * call and never change. One table pairs the SDK's language values with the game's, and the other
 * pairs the SDK's text names with the game's languages. The first is how TextLocalization turns
 * the SDK's current language into its own when none has been set. A value without a row does not
 * throw: lookups that return a language give Unknown, and the lookup of a name gives an empty
 * string.
 */
using Lumora.Online;

namespace Lumora.Localization;

/// <summary>Converts between the game's languages, those of the publisher's SDK, and the names under which the SDK stores their texts.</summary>
public static class SystemLanguageExtensions
{
    // Two of the SDK's languages can stand for one of the game's. The later one is then used for the way back.
    private static readonly (PellkitLanguage Theirs, SystemLanguage Ours)[] Languages =
    [
        (PellkitLanguage.Afrikaans, SystemLanguage.Afrikaans_af),
        (PellkitLanguage.Arabic, SystemLanguage.Arabic_ar_AE),
        (PellkitLanguage.Basque, SystemLanguage.Basque_eu),
        (PellkitLanguage.Belarusian, SystemLanguage.Belarusian_be),
        (PellkitLanguage.Bulgarian, SystemLanguage.Bulgarian_bg),
        (PellkitLanguage.Catalan, SystemLanguage.Catalan_ca),
        (PellkitLanguage.Chinese, SystemLanguage.Chinese_zh_CN),
        (PellkitLanguage.Czech, SystemLanguage.Czech_cs),
        (PellkitLanguage.Danish, SystemLanguage.Danish_da),
        (PellkitLanguage.Dutch, SystemLanguage.Dutch_nl),
        (PellkitLanguage.English, SystemLanguage.English_en),
        (PellkitLanguage.Estonian, SystemLanguage.Estonian_et),
        (PellkitLanguage.Faroese, SystemLanguage.Faroese_fo),
        (PellkitLanguage.Finnish, SystemLanguage.Finnish_fi),
        (PellkitLanguage.French, SystemLanguage.French_fr),
        (PellkitLanguage.German, SystemLanguage.German_de),
        (PellkitLanguage.Greek, SystemLanguage.Greek_el),
        (PellkitLanguage.Icelandic, SystemLanguage.Icelandic_is),
        (PellkitLanguage.Italian, SystemLanguage.Italian_it),
        (PellkitLanguage.Japanese, SystemLanguage.Japanese_ja),
        (PellkitLanguage.Korean, SystemLanguage.Korean_ko),
        (PellkitLanguage.Latvian, SystemLanguage.Latvian_lv),
        (PellkitLanguage.Lithuanian, SystemLanguage.Lithuanian_lt),
        (PellkitLanguage.Norwegian, SystemLanguage.Norwegian_nb),
        (PellkitLanguage.Polish, SystemLanguage.Polish_pl),
        (PellkitLanguage.Portuguese, SystemLanguage.Portuguese_pt),
        (PellkitLanguage.Romanian, SystemLanguage.Romanian_ro),
        (PellkitLanguage.Russian, SystemLanguage.Russian_ru),
        (PellkitLanguage.Slovak, SystemLanguage.Slovak_sk),
        (PellkitLanguage.Slovenian, SystemLanguage.Slovenian_sl),
        (PellkitLanguage.Spanish, SystemLanguage.Spanish_es),
        (PellkitLanguage.Swedish, SystemLanguage.Swedish_sv),
        (PellkitLanguage.Thai, SystemLanguage.Thai_th),
        (PellkitLanguage.Turkish, SystemLanguage.Turkish_tr),
        (PellkitLanguage.Ukrainian, SystemLanguage.Ukrainian_uk),
        (PellkitLanguage.Vietnamese, SystemLanguage.Vietnamese_vi),
        (PellkitLanguage.ChineseSimplified, SystemLanguage.Chinese_zh_CN),
        (PellkitLanguage.ChineseTraditional, SystemLanguage.Chinese_zh_TW),
        (PellkitLanguage.Hindi, SystemLanguage.Hindi_hi),
    ];

    /// <summary>
    /// Covers fewer languages than the table above, so a language can convert to the SDK's value
    /// and still have no text name. Polish_pl, for example, gives an empty string, and so does
    /// Chinese_zh_TW, because "text_zh" belongs to Chinese_zh_CN alone. Names are compared exactly,
    /// including letter case. The way back compares with the enum member's own name, so renaming a
    /// member changes which strings match.
    /// </summary>
    private static readonly (string Name, SystemLanguage Language)[] TextNames =
    [
        ("text_en", SystemLanguage.English_en),
        ("text_de", SystemLanguage.German_de),
        ("text_fr", SystemLanguage.French_fr),
        ("text_es", SystemLanguage.Spanish_es),
        ("text_it", SystemLanguage.Italian_it),
        ("text_pt", SystemLanguage.Portuguese_pt),
        ("text_ru", SystemLanguage.Russian_ru),
        ("text_uk", SystemLanguage.Ukrainian_uk),
        ("text_ar", SystemLanguage.Arabic_ar_AE),
        ("text_zh", SystemLanguage.Chinese_zh_CN),
        ("text_ja", SystemLanguage.Japanese_ja),
        ("text_ko", SystemLanguage.Korean_ko),
        ("text_hi", SystemLanguage.Hindi_hi),
    ];

    /// <summary>
    /// Each SDK language has one row, so the order of rows does not matter in this direction.
    /// TextLocalization.Language stores the result on its first read, even if it is Unknown, and
    /// the font language then falls back to "en".
    /// </summary>
    public static SystemLanguage ToSystemLanguage(this PellkitLanguage language) =>
        Languages.Where(l => l.Theirs == language).Select(l => l.Ours).FirstOrDefault(SystemLanguage.Unknown);

    /// <summary>
    /// Taking the last match makes the order of rows matter. Chinese_zh_CN matches both Chinese and
    /// ChineseSimplified and gives ChineseSimplified, so an SDK value of Chinese does not survive a
    /// round trip. Moving the Chinese row below the other would reverse this.
    /// </summary>
    public static PellkitLanguage ToPellkitLanguage(this SystemLanguage language) =>
        Languages.Where(l => l.Ours == language).Select(l => l.Theirs).LastOrDefault(PellkitLanguage.Unknown);

    /// <param name="name">A name such as "text_en".</param>
    public static SystemLanguage GetLanguageFromPellkitName(string name) =>
        TextNames.Where(t => t.Name == name).Select(t => t.Language).FirstOrDefault(SystemLanguage.Unknown);

    /// <param name="languageName">A name such as "English_en".</param>
    public static string GetLanguageForPellkitName(string languageName) =>
        TextNames.Where(t => t.Language.ToString() == languageName).Select(t => t.Name).FirstOrDefault("");
}
