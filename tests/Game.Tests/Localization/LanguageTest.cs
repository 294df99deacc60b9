using Lumora.Localization;
using Lumora.Online;

namespace Lumora.Tests;

/// <summary>The base of tests on a device whose language the test chooses.</summary>
public abstract class LanguageTest : GameTest
{
    protected TestDevice Phone { get; private set; } = new();

    protected override GameOptions Options => base.Options with { Device = Phone = new() { Language = Phone.Language } };

    [TearDown]
    public void ForgetTheLanguage() => Phone = new();

    protected void StartIn(string locale)
    {
        Phone.Language = locale;
        Restart();
    }

    protected void SwitchTo(string code)
    {
        Run.Play(() => PKBridgeManager.Instance.Native.ChangeLanguage(code));
        TextLocalization.InitLanguage(Pellkit.getCurrentLanguage().ToSystemLanguage(), true);
    }

    /// <summary>Sets a text as a downloaded table may contain it, without the checks of the build.</summary>
    protected static void Deliver(string key, string text) => PKLocalizationService.Instance.LocalizedMessages[0].Strings[key] = text;

    protected static Entry NewEntry(string key, params (SystemLanguage Language, string Text)[] texts) =>
        new() { Key = key, Guid = $"{Chance.NewGuid()}", Texts = [.. texts.Select(t => new TextEntry(t.Language, t.Text))] };

    protected static Asset Register(params Entry[] entries)
    {
        var asset = new Asset { Entries = [.. entries] };
        asset.Register();
        TextLocalization.RuntimeInitialization();
        return asset;
    }
}
