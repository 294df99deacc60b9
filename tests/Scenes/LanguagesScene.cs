/*
 * Shows texts in the current language and switches among the languages by button. Build prepares
 * the localization, fills the bound label's parameters and subscribes the lower label to
 * LanguageChanged. A button runs SwitchTo, which changes the language in the SDK first and then in
 * the texts, and Play checks a known word after each of four switches.
 */
using Lumora.Localization;
using Lumora.Online;

namespace Lumora.Scenes;

/// <summary>Labels bound to texts above, texts that code asks for below, and a button for each of the thirteen languages.</summary>
public sealed class LanguagesScene : TestScene
{
    private static readonly string[] Codes = ["en", "de", "fr", "es", "it", "pt", "ru", "uk", "ar", "zh", "ja", "ko", "hi"];

    protected override void Build()
    {
        // Values reach a bound label by its entry's id, so the entry must be in a registered asset.
        new Asset { Entries = [Resources.Load<Entry>(Keys.TokenInfo.Obstacle)!] }.Register();
        TextLocalization.RuntimeInitialization();

        var page = Show("Trials/Languages/Page", Vector3.Zero);
        // The first number of each pair is the parameter's position and the second its value,
        // which gives "2/15" in the label.
        page.Find("Labels/Counted")!.Get<LocalizableText>()!.SetParams(new(0, 2), new(1, 15));
        var asked = page.Find("Asked")!.Get<Text>()!;
        // Subscribed before InitLanguage is called for the language already in use, so that the
        // label gets its first text in the same way as the later ones.
        TextLocalization.LanguageChanged += _ => asked.Value = Samples();
        TextLocalization.InitLanguage(TextLocalization.Language, true);

        foreach (var (index, code) in Codes.Index())
        {
            // Four buttons to a row: index 5 is column 1 of row 1, so x = -5.7 + 3.8 = -1.9 and y
            // = -7 - 1.8 = -8.8.
            var button = Show("Toolkit/ButtonSmallTeal", new(-5.7f + index % 4 * 3.8f, -7 - index / 4 * 1.8f, -1));
            // The code is the object's name too, because Play taps the buttons by it.
            button.Name = button.GetBelow<Text>()!.Value = code;
            button.Get<BaseButton>()!.Click += () => SwitchTo(code).Forget();
        }
    }

    public override async Task Play(Player player)
    {
        await player.See("Given: 2/15");
        foreach (var (code, word) in new[] { ("de", "Gegeben: 2/15"), ("ja", "キッチン"), ("ar", "لعب"), ("en", "« Rewards »") })
        {
            await player.Tap(code);
            await player.See(word);
            await Wait.Seconds(0.5, Game.Running);
        }
    }

    private static async Task SwitchTo(string code)
    {
        await PKBridgeManager.Instance.Native.ChangeLanguage(code);
        // The texts follow the language that the SDK reports after the change, not the code that
        // was asked for.
        TextLocalization.InitLanguage(Pellkit.getCurrentLanguage().ToSystemLanguage(), true);
    }

    /// <summary>
    /// Asks for the texts anew on every call, as strings made earlier would stay in the former
    /// language.
    /// </summary>
    private static string Samples() => string.Join("\n\n",
        Texts.Token.Pie.Level8,
        Texts.Common.Left(new TimeSpan(12, 34, 0).ToTimerText()),
        Texts.ToolTip.TapToCollectParams(25, "Gems", Texts.Token.Gems.Level4),
        Texts.ToolTip.DragToBattery(20) + Texts.ToolTip.MergeWithSimilarBooster,
        Texts.ToolTip.DragToScissors(4),
        Texts.LowStorageSpace.Message);
}
