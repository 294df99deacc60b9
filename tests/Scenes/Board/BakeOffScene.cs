/*
 * Plays the bake-off through its popups, card and prizes on the real pages. Build adds a tester
 * that starts the event and opens the main page, and four buttons that push the event on without
 * any baking. Play taps those buttons in order and waits for the game to catch up after each,
 * because every step needs the state left by the one before.
 */
using Lumora.Events;
using Lumora.Merge;

namespace Lumora.Scenes;

/// <summary>Jean-Paul's Bake-Off from the first popup to the last prize.</summary>
public sealed class BakeOffScene : TestScene
{
    public override double Limit => 150;

    public override async Task Play(Player player)
    {
        await Opened<MergeChallengeStartPopup>();
        await player.Tap("Begin");
        // The page can count as opened while the change of pages still runs, and the card may come
        // later still, so all three are awaited before the button for earning is used.
        await Wait.Until(static () => BasePage.IsOpened<MergePage>() && !BasePage.OpenInProgress && TrialBakeOff.Card != null, Game.Running);
        await Wait.Seconds(1, Game.Running);
        await player.Tap("Do Earn");
        await Wait.Seconds(4, Game.Running);
        await player.Tap("Do Price");
        // The deed behind "Do Collect" calls the button directly, so it must be showing first.
        await Wait.Until(static () => TrialBakeOff.Card!.CollectButton.IsShowed, Game.Running);
        await Wait.Seconds(3, Game.Running);

        await player.Tap("Do Collect");
        await Opened<MergeChallengeProgressPopup>();
        Expect(GameService.MainGameContainer.Has(TokenType.Battery), "the first prize lies in the tray");
        await Wait.Seconds(5, Game.Running);
        await player.Tap("Play");
        await Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);

        await player.Tap("Do Last");
        await Wait.Seconds(4, Game.Running);
        await player.Tap("Do Collect");
        await Opened<MergeChallengeProgressPopup>();
        await Wait.Seconds(6, Game.Running);
        // The card must be gone as well as all prizes taken, as there is nothing left to collect.
        Expect(MergeChallengeDataManager.IsAllCheckPointsCollected && TrialBakeOff.Card == null, "the last prize takes the card along");
        await player.Tap("Shut");
        await Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);

        // Being on top is not enough: the popup must have finished opening before it is tapped.
        static Task Opened<T>() where T : BasePopup => Wait.Until(static () => BasePopup.Top is T { ViewState: ViewState.Opened }, Game.Running);
    }

    protected override void ShowCameras() { }

    protected override void Build()
    {
        // The tester starts the game side of the scene, while the buttons below only act once Play
        // taps them.
        new SceneObject(nameof(BakeOffTester)).Add<BakeOffTester>();
        (string Label, Action Deed)[] buttons =
        [
            ("Earn", static () => TrialBakeOff.Earn(110)),
            ("Price", static () => TrialBakeOff.Reach()),
            ("Collect", static () => TrialBakeOff.Card!.CollectButton.OnClick()),
            ("Last", static () =>
            {
                // Checkpoints count from zero, so with 10 of them this passes 9. Reach then
                // completes the last, which is left to be collected.
                TrialBakeOff.Take(MergeChallengeDataManager.CheckPoints.Count - 1);
                TrialBakeOff.Reach();
            }),
        ];
        // The buttons stand in a row 2.8 apart, from -6.2 for the first to 2.2 for the fourth.
        foreach (var (i, (label, deed)) in buttons.Index())
            AddButton(label, new(-6.2f + 2.8f * i, -12.9f, -40), deed).Transform.SetLocalScaleXY(0.6f);
    }
}

public sealed class BakeOffTester : ShortStart
{
    protected override void Begin()
    {
        // The event is started first, so that it is already running when the main page opens.
        TrialBakeOff.Start();
        TransitionManager.OpenPage<MainPage>();
    }
}
