using Lumora.Data;

namespace Lumora.Tests;

/// <summary>A base for tests that begin on the main page of the started game.</summary>
public abstract class HomeTest : PlayedGameTest
{
    protected static MainPage Home => BasePage.GetPage<MainPage>()!;

    /// <summary>Plays from the moment at which the main page has opened.</summary>
    protected void AtHome(Func<Task> play, GameFlowType flow = GameFlowType.Default)
    {
        ConstantsConfig.Instance.FromJson($$"""{ "_flowType": "{{flow}}" }""");
        Run.Play(async () =>
        {
            await Reach<MainPage>();
            await play();
        });
    }

    protected static Task Pass(double seconds) => Wait.Seconds(seconds, Game.Running);
    protected static Task Until(Func<bool> condition) => Wait.Until(condition, Game.Running);
    protected static void Own(int amount, Currency currency) => PlayerDataManager.Set(amount, currency, CurrencyBarUpdateType.ApplyInstantly);

    /// <summary>Opens features, whatever level the shipped game asks for them.</summary>
    protected static void Unlock(params string[] features)
    {
        foreach (var feature in features)
        {
            FeaturesUnlockConfig.Instance.FromJson($$"""{ "_triggersData": { "_dictionary": [{{string.Join(',', features.TakeWhile(f => f != feature).Append(feature).Select(Entry))}}] } }""");
            FeaturesUnlockDataManager.Init();
        }

        static string Entry(string name) => $$"""["{{name}}", { "TriggerDatas": [{ "$type": "InitialTriggerData" }] }]""";
    }

    /// <summary>Opens the main page anew. The way leads over the phone, which is quicker than the board.</summary>
    protected async Task Reopen()
    {
        TransitionManager.OpenPage<Story.PhonePage>();
        await Reach<Story.PhonePage>();
        await GoHome();
    }
}
