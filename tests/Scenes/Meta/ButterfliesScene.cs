/*
 * Drives the butterfly event by hand or by script. Build adds a tester object and one button for
 * each entry of Deeds; Play taps some of those buttons and follows the popups they bring. The
 * tester prepares the player's name, a saved board and the unlocked event, and then opens the
 * empty page, which Play waits for before its first tap. From there the state lives in
 * MergeCatchEventManager, so Play counts only once the event is running and ends it last.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Scenes;

/// <summary>The butterfly event: its popups, each behind a button, and the board with its widget.</summary>
public sealed class ButterfliesScene : TestScene
{
    /// <summary>
    /// Play finds a button by "Do " and the Name given here, so a renamed entry must be renamed
    /// there too. The order decides the place in Build's grid.
    /// </summary>
    private static (string Name, Action Do)[] Deeds =>
    [
        ("Start", static () => BasePopup.Open<MergeCatchEventStartPopup>()),
        ("Road", static () => BasePopup.Open<MergeCatchEventTrophyRoadPopup>(new PurchaseViewParam { IsUserCaused = true })),
        ("Table", static () => BasePopup.Open<MergeCatchEventLeaderboardPopup>()),
        ("Ticket", static () => MergeCatchEventManager.OnGoldenTicketPurchasedSuccessfully(addRewards: true)),
        ("Count", static () => MergeCatchEventManager.CountDebug(62)),
        ("Board", GoToBoard),
        ("End", static () => End().Forget()),
    ];

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<EmptyPage>() && !BasePage.OpenInProgress, Game.Running);
        await Open<MergeCatchEventStartPopup>("Start");
        await Wait.Until(static () => MergeCatchEventManager.IsRunning, Game.Running);
        await player.Tap("Do Count");
        await Open<MergeCatchEventTrophyRoadPopup>("Road");
        await Open<MergeCatchEventLeaderboardPopup>("Table");
        await Open<MergeCatchEventSeasonEndPopup>("End");
        Expect(!MergeCatchEventManager.ShowEndPopup, "the player's place has been paid");

        // Taps a button, waits for T to be fully opened on top, and returns only when the stack is
        // empty again, so that the next call can't mistake an old popup for its own.
        async Task Open<T>(string name) where T : BasePopup
        {
            await Wait.Seconds(0.5, Game.Running);
            await player.Tap($"Do {name}");
            await Wait.Until(static () => BasePopup.Top is T { ViewState: ViewState.Opened }, Game.Running);
            await Wait.Seconds(1, Game.Running);
            // The season's end is left by taking its reward, not by Close, because the last check
            // of Play needs the place to be paid.
            if (BasePopup.Top is MergeCatchEventSeasonEndPopup)
                await player.Tap("Take");
            else
                BasePopup.Top!.Close();
            await Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);
        }
    }

    protected override void ShowCameras() { }

    protected override void Build()
    {
        new SceneObject(nameof(ButterfliesTester)).Add<ButterfliesTester>();
        // Two columns, filled row by row; i / 2 is a whole-number division. Entry 3 gets x = 1 * 5
        // - 2.5 = 2.5 and y = 5 - 1 * 2.2 = 2.8.
        foreach (var (i, (name, deed)) in Deeds.Index())
            AddButton(name, new(i % 2 * 5 - 2.5f, 5 - i / 2 * 2.2f, -5), deed);
    }

    private static void GoToBoard()
    {
        // The prefix "Do " tells the scene's own buttons from those of the game, which must stay
        // active for the board.
        foreach (var button in Scene.FindAll<BaseButton>().Where(static button => button.Name.StartsWith("Do ", StringComparison.Ordinal)))
            button.Object.SetActive(false);
        TransitionManager.OpenPage<MergePage>();
    }

    private static async Task End()
    {
        TrialFeatures.EndButterflies();
        // Ending the feature doesn't open the popup by itself; it is opened once the manager
        // reports that there is an end to show.
        await Wait.Until(static () => MergeCatchEventManager.ShowEndPopup, Game.Running);
        BasePopup.Open<MergeCatchEventSeasonEndPopup>();
    }
}

public sealed class ButterfliesTester : ShortStart
{
    protected override void Begin()
    {
        PlayerDataManager.Name = "Nola";
        TrialBoard.Save("c2 c2 c2 c2 c3 c3 .", "p2 p2 p3 p3 p4 p4 .", "c4 c4 c5 . . . .", "M3 T3 . . . . .", "c2 c2 c3 p2 p2 p3 .");
        TrialFeatures.SwitchOn(GameService.MainGameContainer.GameController!);
        TrialFeatures.Unlock(FeatureNames.MergeCatchEvent);
        // Comes last, since Play takes the open page as the sign that the data above is in place.
        TransitionManager.OpenPage<EmptyPage>();
    }
}
