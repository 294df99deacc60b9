/*
 * Binds keys to actions on views and draws two lists over the scene: what the keys do, and the
 * latest events. Events arrive in two ways: from the static events of the three view kinds, heard
 * from OnWake on, and from the callbacks that Told makes for a single opening. Both end in Tell,
 * which fills the list that Draw reads.
 */
namespace Lumora.Scenes;

/// <summary>Lists what each key does, and the events of the views.</summary>
public sealed class ViewsTable : Component
{
    private const int LineHeight = 24, EventsShown = 12;

    private readonly List<string> _events = [];
    private readonly (Key Key, string Text, Action Do)[] _keys;

    /// <summary>
    /// The actions call Told and Tell of this instance, so the table is made in the constructor: a
    /// field initializer cannot use them.
    /// </summary>
    public ViewsTable() => _keys =
    [
        (Key.D1, "1  first popup", () => BasePopup.Open<FirstPopup>(Told("first popup"))),
        (Key.D2, "2  second popup", () => BasePopup.Open<SecondPopup>(Told("second popup"))),
        (Key.D3, "3  third popup, in place of the one on screen", () => BasePopup.Open<ThirdPopup>(Told("third popup"), closeLast: true)),
        (Key.X, "X  close all popups", () => BasePopup.CloseAll(() => Tell("popups: all closed"))),
        (Key.Q, "Q  first box", () => BaseMessageBox.Open<FirstBox>(Told("first box"))),
        (Key.W, "W  second box", () => BaseMessageBox.Open<SecondBox>(Told("second box"))),
        (Key.H, "H  home", () => BasePage.Open<HomePage>(Told("home"))),
        (Key.G, "G  garden", () => BasePage.Open<GardenPage>(Told("garden"))),
        (Key.K, "K  kitchen", () => BasePage.Open<KitchenPage>(Told("kitchen"))),
    ];

    protected override void OnWake()
    {
        Listen<BasePage>();
        Listen<BasePopup>();
        Listen<BaseMessageBox>();
    }

    protected override void OnEnable() => Overlay.Drawing += Draw;
    protected override void OnDisable() => Overlay.Drawing -= Draw;

    protected override void OnUpdate()
    {
        foreach (var (key, _, what) in _keys)
            if (Input.WentDown(key))
                what();
    }

    private void Listen<T>() where T : RegisteredView<T>, IViewKind
    {
        RegisteredView<T>.OpenStart += v => Tell($"{v.Type.Name}: open start");
        RegisteredView<T>.OpenComplete += v => Tell($"{v.Type.Name}: open complete");
        RegisteredView<T>.CloseStart += v => Tell($"{v.Type.Name}: close start");
        RegisteredView<T>.CloseComplete += v => Tell($"{v.Type.Name}: close complete");
    }

    /// <summary>
    /// The name marks which call an event belongs to, so a rejected or dropped view can be told
    /// from one that opened.
    /// </summary>
    private ViewParam Told(string name) => new()
    {
        Open = () => Tell($"{name}: open"),
        Opened = () => Tell($"{name}: opened"),
        Close = () => Tell($"{name}: close"),
        Closed = () => Tell($"{name}: closed"),
        Rejected = () => Tell($"{name}: rejected"),
        Dropped = () => Tell($"{name}: dropped"),
    };

    /// <summary>
    /// The newest event goes to the front, so that Take in Draw keeps the latest twelve and leaves
    /// out the oldest.
    /// </summary>
    private void Tell(string what) => _events.Insert(0, what);

    private void Draw()
    {
        var y = 8;
        foreach (var (_, text, _) in _keys)
            Write(text, Color.White);
        Write("Esc  back", Color.White);
        // The events are written below the views.
        y = Screen.Height * 2 / 3;
        foreach (var text in _events.Take(EventsShown))
            Write(text, new(1, 0.9f, 0.5f));

        // Moves y down before it draws, and Draw shares that y: the first key stands at 8 + 24 =
        // 32, and the tenth line, Esc, at 248.
        void Write(string text, Color color) => Overlay.Label(new(12, y += LineHeight, Screen.Width, LineHeight), text, 16, color);
    }
}
