/*
 * Plays a ball event through on the board, with buttons that stand in for long play. Build adds
 * HoopsTester, which starts the event and then opens the main page, while Play waits for the start
 * popup and goes on from there. The buttons change the event's progress directly, and Play checks
 * progress, prize and clean-up after them. State and Time are not used by Play and serve a person
 * at the screen.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;

namespace Lumora.Scenes;

/// <summary>Troy's Hoops from the first popup to the last prize.</summary>
public sealed class HoopsScene : TestScene
{
    public override double Limit => 120;

    public override async Task Play(Player player)
    {
        await Popup(SpawnThrowEventPopupState.Start);
        await player.Tap("Begin");
        await Wait.Until(static () => BasePage.IsOpened<MergePage>() && !BasePage.OpenInProgress, Game.Running);

        await player.Tap("Do Badge");
        await player.See("Badge");
        await player.Tap("Do Ball");
        // Throw looks for the ball among the saved tokens, so the new ball needs time to get
        // there.
        await Wait.Seconds(1, Game.Running);
        await Throw(player);
        Expect(SpawnThrowEventManager.CurrentProgress == 5, "a ball on the hoop scores");
        await player.Tap("Do Ten");
        // The prize is checked only after the widget's element has gone.
        await Wait.Until(static () => SpawnThrowEventWidget.Element == null, Game.Running);
        Expect(PlayerDataManager.Bucks == 30, "the first prize is paid");

        // Seven taps of ten collect 70 more, which must be enough to bring up the end popup.
        for (var i = 0; i < 7; i++)
            await player.Tap("Do Ten");
        await Popup(SpawnThrowEventPopupState.End);
        Expect(TrialHoops.Saved.All(static token => token.Type != TokenType.Basket), "the hoop has left with the event");
        await player.Tap("OK");
        await Wait.Seconds(2, Game.Running);
        Expect(BasePopup.IsStackEmpty && !SpawnThrowEventManager.ShowEndPopup, "it has ended once and for all");

        // While no popup is shown the state is null, which equals no state, so the wait goes on.
        static Task Popup(SpawnThrowEventPopupState state) => Wait.Until(() => TrialHoops.Shown?.PopupState == state, Game.Running);
    }

    protected override void ShowCameras() { }

    protected override void Build()
    {
        new SceneObject(nameof(HoopsTester)).Add<HoopsTester>();
        (string Label, Action Deed)[] buttons =
        [
            ("Ball", static () => GameService.MainGameContainer.AddToken(TokensConfig.GetConfig(TokenType.BasketBall, 1)!)),
            ("Ten", static () => SpawnThrowEventManager.CollectDebugBalls(10)),
            ("State", static () => BasePopup.Open<SpawnThrowEventPopup>(new SpawnThrowEventPopupViewParam { State = SpawnThrowEventPopupState.InProgress })),
            ("Badge", static () => ShowBadge().Forget()),
            ("Time", static () => TrialHoops.WaitForTheEnd().Forget()),
        ];
        // The five buttons stand 3.1 apart, from -6.2 for the first to -6.2 + 12.4 = 6.2 for the
        // last, so the row is centred. Play taps them by their label with "Do " in front.
        foreach (var (i, (label, deed)) in buttons.Index())
            AddButton(label, new(-6.2f + 3.1f * i, 10.8f, -40), deed).Transform.SetLocalScaleXY(0.66f);
    }

    /// <summary>Shows the basketball event's badge as the main page does.</summary>
    private static async Task ShowBadge()
    {
        var place = new SceneObject("Badge").Transform;
        place.Position = new(0, 7, -40);
        var badge = await SpawnThrowEventManager.CurrentContent.GetBadgeContent(place);
        // The layer is set once the content has loaded, so that its children get it too, and the
        // data goes in before the badge is shown.
        badge.Object.SetLayer(LayerHelper.Page, withChildren: true);
        badge.SetData(SpawnThrowEventManager.Timer!);
        await badge.DoShow();
    }

    private static Task Throw(Player player)
    {
        // First throws when no ball is saved, so a ball must have been added before.
        var ball = TrialHoops.Saved.First(static token => token.Type == TokenType.BasketBall);
        return player.DragCell((ball.I, ball.J), TrialHoops.Hoop);
    }
}

public sealed class HoopsTester : ShortStart
{
    protected override void Begin() => Run().Forget();

    private static async Task Run()
    {
        // Awaited, so that the event is set up before the main page opens.
        await TrialHoops.Start();
        TransitionManager.OpenPage<MainPage>();
    }
}
