/*
 * Build adds a tester that starts the flower event and opens the main page, and four buttons that
 * drop flowers, fill a box, show the info or end the event. Play follows the event in order: start
 * popup, first flowers, first box, a second box paid on leaving the board, and the finish popup.
 * Each step builds on the amounts and checkpoints left by the one before, so they can't be
 * reordered freely.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;

namespace Lumora.Scenes;

/// <summary>Luz's Window Boxes from the first popup to the last prize.</summary>
public sealed class WindowBoxesScene : TestScene
{
    public override double Limit => 120;

    public override async Task Play(Player player)
    {
        await Opened<CurrencyFarmingEventStartPopup>();
        await player.Tap("Begin");
        // An open page is not enough: the transition must be over, and the entry in the strip must
        // have its landing.
        await Wait.Until(static () => BasePage.IsOpened<MergePage>() && !BasePage.OpenInProgress && TrialFlowers.Entry is { Landing: not null }, Game.Running);
        await Wait.Seconds(1, Game.Running);

        await player.Tap("Do Flower");
        await Wait.Until(static () => CurrencyFarmingEventDataManager.CurrentCurrency > 0, Game.Running);
        // The saved amount and what the entry shows change separately, so the first wait is for
        // the data and this one for the entry to finish collecting.
        await Wait.Until(static () => !TrialFlowers.Entry!.IsRewardCollectingInProgress, Game.Running);
        await player.Tap("Do Info");
        await Opened<CurrencyFarmingEventInfoPopup>();
        await player.Tap("Shut");
        await Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);

        // Read before the tap, so that only the box's own 30 bucks are compared, whatever the
        // player had.
        var bucks = PlayerDataManager.Bucks;
        await player.Tap("Do Full");
        await Wait.Seconds(5, Game.Running);
        Expect(PlayerDataManager.Bucks == bucks + 30, "the first box has paid");

        // The flowers count, but have not been shown yet when the player leaves.
        CurrencyFarmingEventDataManager.ApplyCurrency(CurrencyFarmingEventDataManager.NextCheckpoint!.CurrencyAmount);
        // Leaving the board at once gives the entry no time to show the gain, so the prize has to
        // come from the leaving itself.
        await Go<MainPage>();
        // The first box moved the index from 0 to 1 and this one moves it to 2. The battery is the
        // second box's prize.
        Expect(CurrencyFarmingEventDataManager.CurrentCheckpointIndex == 2 && GameService.MainGameContainer.Has(TokenType.Battery), "the second one pays when the player leaves");
        await Go<MergePage>();
        // The board must still take a merge after it has been left and opened again.
        await player.MergeAPair();

        await player.Tap("Do Time");
        await Wait.Seconds(2, Game.Running);
        Expect(TrialFlowers.Entry == null, "the entry has left with the event");
        // Go is not used here because the wait that matters is the next one, for the popup that
        // comes with the main page.
        TransitionManager.OpenPage<MainPage>();
        await Opened<CurrencyFarmingEventFinishedPopup>();
        await player.Tap("OK");
        await Wait.Seconds(2, Game.Running);
        // An empty stack alone would not show that the popup stays away; the flag must be cleared
        // too.
        Expect(BasePopup.IsStackEmpty && !CurrencyFarmingEventDataManager.IsFinishScreenDue, "it has ended once and for all");

        // The page starts to open as soon as this is called; the returned task ends when it is
        // open and no opening is in progress.
        static Task Go<T>() where T : BasePage
        {
            TransitionManager.OpenPage<T>();
            return Wait.Until(static () => BasePage.IsOpened<T>() && !BasePage.OpenInProgress, Game.Running);
        }

        // Checks the state as well as the type, so that no tap falls on a popup that is still
        // moving in.
        static Task Opened<T>() where T : BasePopup => Wait.Until(static () => BasePopup.Top is T { ViewState: ViewState.Opened }, Game.Running);
    }

    protected override void ShowCameras() { }

    protected override void Build()
    {
        new SceneObject(nameof(WindowBoxesTester)).Add<WindowBoxesTester>();
        (string Label, Action Deed)[] buttons =
        [
            ("Flower", static () => GameService.MainGameContainer.GameController!.GetMechanics<CurrencyFarmingMechanics>()!.Drop(new(2, -4, 0), 3)),
            ("Full", static () =>
            {
                // Adds the whole amount of the next checkpoint, regardless of what has been
                // gathered. There must be a next checkpoint, or this throws. The single flower
                // dropped afterwards gives the board something to collect.
                CurrencyFarmingEventDataManager.ApplyCurrency(CurrencyFarmingEventDataManager.NextCheckpoint!.CurrencyAmount);
                GameService.MainGameContainer.GameController!.GetMechanics<CurrencyFarmingMechanics>()!.Drop(new(2, -4, 0), 1);
            }),
            ("Info", static () => BasePopup.Open<CurrencyFarmingEventInfoPopup>()),
            ("Time", static () => TrialFlowers.WaitForTheEnd().Forget()),
        ];
        // The four buttons stand in one row, 2.8 apart: x is -6.2, -3.4, -0.6 and 2.2.
        foreach (var (i, (label, deed)) in buttons.Index())
            AddButton(label, new(-6.2f + 2.8f * i, -12.9f, -40), deed).Transform.SetLocalScaleXY(0.6f);
    }
}

public sealed class WindowBoxesTester : ShortStart
{
    protected override void Begin() => Run().Forget();

    private static async Task Run()
    {
        // The event has to be running before the main page opens, since Play waits for the start
        // popup without tapping anything.
        await TrialFlowers.Start();
        TransitionManager.OpenPage<MainPage>();
    }
}
