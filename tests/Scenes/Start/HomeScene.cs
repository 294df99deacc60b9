/*
 * Starts the game on its main page with three features set up, and checks that the menu answers.
 * HomeScene builds a HomeTester, whose Begin runs after ShortStart has loaded the pages. Play
 * waits for the main page before it opens the settings.
 */
using Lumora.Data;
using Lumora.House;

namespace Lumora.Scenes;

/// <summary>The real game, beginning on its main page, with every button of the menu.</summary>
public sealed class HomeScene : TestScene
{
    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(HomeTester)).Add<HomeTester>();

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<MainPage>() && !BasePage.OpenInProgress, Game.Running);
        await player.See("LookButton");
        await player.Tap("Settings");
        await player.See("Music");
    }
}

public sealed class HomeTester : ShortStart
{
    protected override void Begin()
    {
        // Each name becomes one pair of key and value for the dictionary below.
        var features = ((string[])[FeatureNames.Look, FeatureNames.TikTok, FeatureNames.Collections])
            .Select(static name => $$"""["{{name}}", { "TriggerDatas": [{ "$type": "InitialTriggerData" }] }]""");
        FeaturesUnlockConfig.Instance.FromJson($$"""{ "_triggersData": { "_dictionary": [{{string.Join(',', features)}}] } }""");
        FeaturesUnlockDataManager.Init();
        HouseManager.Init();
        // The page opens last, after the features and the house are initialised.
        TransitionManager.OpenPage<MainPage>();
    }
}
