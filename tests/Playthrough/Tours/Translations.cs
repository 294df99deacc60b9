using Lumora.Localization;
using Lumora.Online;

namespace Lumora.Playthrough;

/// <summary>Shows the texts on the screen in each language for a moment, for pictures that can be laid side by side. Words that the game has put
/// together from several texts stay as they are, and so do frames made to measure: only a tour in that language shows them.</summary>
public sealed class Translations(ScreenTexts texts, string language)
{
    /// <param name="file">The picture's path without its ending. The language's code comes before that.</param>
    public async Task TakePictures(string file)
    {
        // Time stands still, or the game would go on meanwhile.
        var pace = Clock.Scale;
        Clock.Scale = 0;
        // Some texts are written anew with the language, and some only when their view opens.
        var written = Scene.FindAll<Text>().Where(static text => text.IsActiveAndEnabled && text.Get<LocalizableText>()?.Entry is null)
            .Select(text => (Text: text, text.Value, Found: Find(text.Value))).Where(static one => one.Found.Key is not null).ToList();
        foreach (var code in texts.Languages.Order())
        {
            await SwitchTo(code);
            foreach (var (text, _, (key, values)) in written.Where(static one => one.Text != null))
                text.Value = texts.Write(key, [.. values.Select(value => Translated(value, code))], code);
            await Player.TakePicture($"{file}.{code}.png");
        }
        await SwitchTo(language);
        foreach (var (text, value, _) in written.Where(static one => one.Text != null))
            text.Value = value;
        Clock.Scale = pace;
    }

    private (string Key, object[] Values) Find(string value) =>
        texts.KeysOf(value).FirstOrDefault(found => texts.Languages.All(code => texts.IsWritten(found.Key, code)));

    private object Translated(object value, string code) => Find((string)value) is ({ } key, [] and var none) ? texts.Write(key, none, code) : value;

    private static async Task SwitchTo(string code)
    {
        await PKBridgeManager.Instance.Native.ChangeLanguage(code);
        TextLocalization.InitLanguage(Pellkit.getCurrentLanguage().ToSystemLanguage(), true);
    }
}
