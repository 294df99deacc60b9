/*
 * Plays one round of the trend game from the main page until a ticket is spent. Build only adds
 * the tester, whose Begin unlocks the feature, grants the tickets and opens the page that Play
 * waits for.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.MiniGames;

namespace Lumora.Scenes;

/// <summary>The real game on its main page, with tickets for the trend game.</summary>
public sealed class TrendGameScene : TestScene
{
    public override double Limit => 120;

    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(TrendGameTester)).Add<TrendGameTester>();

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<MainPage>() && !BasePage.OpenInProgress, Game.Running);
        await player.Tap("TrendsButton");
        await Wait.Until(static () => BasePage.IsOpened<TikTokPage>() && !BasePage.OpenInProgress, Game.Running);
        var cards = BasePage.GetPage<TikTokPage>()!.ChoicesPanelView.Items;
        // Only active cards count, and First throws if none of them is correct.
        await player.Tap(Player.PlaceOf(cards.First(static card => card.Object.ActiveSelf && card.Data.IsCorrect).Object));
        await Wait.Until(static () => TikTokDataManager.Tickets.Count < TrendGameTester.Tickets, Game.Running);
    }
}

public sealed class TrendGameTester : ShortStart
{
    /// <summary>
    /// Begin grants this many and Play waits for fewer, so 3 must fall to 2. A ticket held
    /// beforehand would break this: 4 falls to 3, and the wait goes on.
    /// </summary>
    public const int Tickets = 3;

    protected override void Begin()
    {
        FeaturesUnlockConfig.Instance.FromJson("""{ "_triggersData": { "_dictionary": [["TikTok", { "TriggerDatas": [{ "$type": "InitialTriggerData" }] }]] } }""");
        FeaturesUnlockDataManager.Init();
        HouseManager.Init();
        for (var i = 0; i < Tickets; i++)
            TikTokManager.GainTicket(TikTokStorage.Tickets[0].ID);
        TransitionManager.OpenPage<MainPage>();
    }
}
