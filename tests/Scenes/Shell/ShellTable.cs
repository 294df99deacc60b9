/*
 * Keeps a table of keys, each with a line of text and an action, and uses it twice: OnUpdate runs
 * the action of a key that went down, and Draw prints the lines over the picture. The actions open
 * popups and boxes or start one of the small asynchronous sequences below, which show a curtain,
 * wait and hide it or change the page. They are started without being awaited, so the table keeps
 * answering keys meanwhile.
 */
using Velmoran.AssetManagement;

namespace Lumora.Scenes;

/// <summary>Lists what each key does, and does it.</summary>
public sealed class ShellTable : Component
{
    private const int LineHeight = 22;

    private readonly (Key Key, string Text, Action Do)[] _keys;
    /// <summary>
    /// Only Draw looks at this. The keys work while the list is hidden, which is how L can bring it
    /// back.
    /// </summary>
    private bool _isShown = true;

    /// <summary>
    /// Filled in the constructor because the entry for L uses this instance, which a field
    /// initializer may not do.
    /// </summary>
    public ShellTable() => _keys =
    [
        (Key.P, "P  popup with a note", () => BasePopup.Open<NotePopup>(new NoteParam { Text = "Tea at five, on the terrace!" })),
        (Key.G, "G  another popup in its place", () => BasePopup.Open<GiftPopup>()),
        (Key.B, "B  message box", () => BaseMessageBox.Open<QuestionBox>()),
        (Key.S, "S  splash, work, then the other page", () => ChangePage(showsProgress: true).Forget()),
        (Key.F, "F  fade, then the other page", () => ChangePage(showsProgress: false).Forget()),
        (Key.C, "C  coloured fade", () => Blink(Fade.Show(0.5f, new Color(1, 0.8f, 0.85f))).Forget()),
        (Key.H, "H  half a fade", () => Blink(Fade.Show(0.5f, 0.5f)).Forget()),
        (Key.T, "T  fade with a tip alone", () => Tip().Forget()),
        (Key.E, "E  error dialog over the splash", () => Fail().Forget()),
        (Key.K, "K  skip panel", () => SkipPanel.Show(SkipPanel.Hide)),
        (Key.L, "L  hide this list", () => _isShown = !_isShown),
    ];

    /// <summary>
    /// Added and removed in pairs, so that a disabled table no longer draws and a table enabled
    /// again draws only once.
    /// </summary>
    protected override void OnEnable() => Overlay.Drawing += Draw;
    protected override void OnDisable() => Overlay.Drawing -= Draw;

    protected override void OnUpdate()
    {
        foreach (var (key, _, what) in _keys)
            if (Input.WentDown(key))
                what();
    }

    private static async Task ChangePage(bool showsProgress)
    {
        if (showsProgress)
        {
            await Fade.Show(0.5f, true, null);
            // Reports 0.25, 0.5, 0.75 and 1, half a second apart, to stand for loading work.
            for (var part = 1; part <= 4; part++)
            {
                Fade.Progress?.Report(part / 4f);
                await Wait.Seconds(0.5, Game.Running);
            }
        }
        else
        {
            await Fade.ShowRegular(0.5f);
        }
        // Goes back and forth: from the board to the garden page, and from any other page to the
        // board.
        if (BasePage.TopPage is BoardPage)
            await Page.OpenAsync<GardenTrialPage>();
        else
            await Page.OpenAsync<BoardPage>();
    }

    /// <summary>
    /// The fade is already running when it arrives here, since the caller started it to get the
    /// task. This waits for its end, holds it for half a second and fades out.
    /// </summary>
    private static async Task Blink(Task show)
    {
        await show;
        await Wait.Seconds(0.5, Game.Running);
        await Fade.Hide(0.5f);
    }

    private static async Task Fail()
    {
        await Fade.Show(0.5f, true, null);
        // Retry brings the dialog back after half a second, as if loading had failed again. Any
        // other answer ends the loop and lifts the splash.
        while (await LoadingErrorResolveDialog.Show(LoadingErrorResolveDialog.Mode.RetryAndCancel) == LoadingErrorResolve.Retry)
            await Wait.Seconds(0.5, Game.Running);
        await Fade.Hide(0.5f);
    }

    private static async Task Tip()
    {
        await SplashFade.Show(0.5f);
        await Wait.Seconds(1, Game.Running);
        await SplashFade.Hide(0.5f);
    }

    private void Draw()
    {
        if (!_isShown)
            return;
        // Counts lines up from the lower edge: with eleven keys the first is at the screen height
        // less 264 and the last at the height less 44.
        for (var i = 0; i < _keys.Length; i++)
            Overlay.Label(new(12, Screen.Height - (_keys.Length - i + 1) * LineHeight, Screen.Width, LineHeight), _keys[i].Text, 16, new(0.3f, 0.1f, 0.2f));
    }
}
