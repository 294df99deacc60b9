/*
 * Checks popups, message boxes, blur, curtains and the skip panel by pressing the keys that
 * ShellTable listens to. Prepare points the view tables at trial views and creates the top bar.
 * Other scenes call it too, and it has to run before the first page is opened. Build then adds the
 * key table and opens the board, and Play goes through the keys in a fixed order, resting after
 * each step so that animations can end.
 */
using Lumora.Meta;

namespace Lumora.Scenes;

/// <summary>Popups and boxes over a blurred board, curtains between pages, and the skip panel, by key press.</summary>
public sealed class ShellScene : TestScene
{
    /// <summary>Registers the views of this folder in place of the game's own, and creates the top bar.</summary>
    public static void Prepare()
    {
        BasePage.TypePath = List(typeof(BoardPage), typeof(GardenTrialPage));
        BasePopup.TypePath = List(typeof(NotePopup), typeof(GiftPopup));
        // These four popups keep the paths of the game's own table, because List replaced the
        // whole map with the trial views.
        var popups = ViewConfigTable.PathsOf<BasePopup>();
        foreach (var popup in (Type[])[typeof(SettingsPopup), typeof(FlowPopup), typeof(MoreEnergyPopup), typeof(Shop.ShopPopup)])
            BasePopup.TypePath.Add(popup, popups[popup]);
        BaseMessageBox.TypePath = List(typeof(QuestionBox));
        BaseMessageBox.TypePath.Add(typeof(LoadingErrorResolveDialog), ViewConfigTable.PathsOf<BaseMessageBox>()[typeof(LoadingErrorResolveDialog)]);
        Resources.Load<SceneObject>("UI/TopBar/MainTopBar")!.Copy();
        MainTopBar.ApplyInstantly();
    }

    protected override void Build()
    {
        Prepare();
        new SceneObject("Table").Add<ShellTable>();
        BasePage.Open<BoardPage>();
    }

    public override async Task Play(Player player)
    {
        await Rest();
        Player.Press(Key.P);
        await player.See("Tea at five, on the terrace!");
        await Rest();
        // Under a popup the board is not found among what the player sees. It must be found again
        // once the popup has closed.
        Expect(player.Find("BoardPage") is null, "the board is drawn for the blur alone");
        Player.Press(Key.B);
        await Rest();
        // The box was opened last, so it is closed before the popup below it.
        await player.Tap("QuestionBox/Container/Close");
        await Rest();
        await player.Tap("NotePopup/Container/Close");
        await Rest();
        Expect(player.Find("BoardPage") is not null, "the board is sharp again");
        Expect(!VisualEffect.Blur!.Enabled, "nothing is blurred");

        Player.Press(Key.S);
        await player.See("Support");
        // The splash reports progress for about two seconds before the page changes, so this waits
        // for the page and not for a fixed time.
        await player.See("GardenTrialPage");
        await Rest();
        Expect(player.Find("Support") is null, "the next page took the curtain away");

        Player.Press(Key.K);
        await Rest();
        await player.Tap(new System.Numerics.Vector2(200, 300));
        await Rest();
        await player.Tap("Skip");
        Expect(SkipPanel.ShowingTime == 0, "a tap on the button skipped");

        static Task Rest() => Wait.Seconds(0.8, Game.Running);
    }

    private static Dictionary<Type, string> List(params Type[] views)
    {
        // One config serves all views of the call. Its field is set through JSON so that closed
        // views stay loaded.
        var config = new ViewConfig();
        Json.Overwrite(config, """{ "_unloadOnClose": false }""");
        foreach (var view in views)
            ViewConfig.ConfigsMap[view] = config;
        // The path follows from the type's name: NotePopup becomes "Trials/Shell/NotePopup".
        // Renaming a view class therefore means renaming its resource.
        return views.ToDictionary(v => v, v => $"Trials/Shell/{v.Name}");
    }
}
