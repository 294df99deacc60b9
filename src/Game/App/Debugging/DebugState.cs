using Lumora.Online;

namespace Lumora;

/// <summary>Shows testers which views are open, and for how long. Views report to it in every build.</summary>
public static class DebugState
{
    public enum UiType { Page = 0, Popup = 1, MessageBox = 2 }

    private enum Row { Scene, State, Girl, Page, Popup, MessageBox }

    private const string EnabledKey = "Show DebugState";

    private static readonly (string Name, string State, double Time)[] Reports = new (string, string, double)[(int)Row.MessageBox + 1];

    /// <summary>Whether testers want the overlay. The choice is saved, but the overlay appears only when this is set, never by itself at
    /// launch.</summary>
    public static bool IsEnabled
    {
        get => Preferences.GetInt(EnabledKey, 1) == 1;
        set
        {
            Preferences.SetInt(EnabledKey, value ? 1 : 0);
            IsShown = value && !Version.IsMaster;
            Overlay.Drawing -= Draw;
            if (IsShown)
                Overlay.Drawing += Draw;
        }
    }

    public static bool IsShown { get; private set; }

    /// <summary>The overlay's text, with one line for each report.</summary>
    public static string Summary => string.Join('\n', Reports.Index()
        .Where(static row => !string.IsNullOrEmpty(row.Item.Name))
        .Select(static row => FormattableString.Invariant($"{(Row)row.Index}: {row.Item.Name} {row.Item.State} ({Clock.RealTime - row.Item.Time:0.0} s)"))
        .Prepend(PKManager.Instance.IsInitialized ? Version.VersionIdentifier : ""));

    /// <summary>Begins to follow pages, popups and message boxes. It is called right after the first scene has loaded.</summary>
    public static void Init()
    {
        Follow<BasePage>(UiType.Page);
        Follow<BasePopup>(UiType.Popup);
        Follow<BaseMessageBox>(UiType.MessageBox);
    }

    /// <summary>Shows testers the name and the state of the story scene or mini-game that has begun.</summary>
    public static void Info(string name = "", string state = "")
    {
        Name(name);
        State(state);
    }

    public static void Name(string name) => Report(Row.Scene, name);
    public static void State(string state) => Report(Row.State, state);
    /// <summary>Removes the name and the state of a story scene or mini-game that has ended.</summary>
    public static void Release() => Info();
    public static void GirlState(string state) => Report(Row.Girl, state);

    /// <param name="type">The kind of view that reports.</param>
    /// <param name="name">The view's name. It is empty, like the state, when the view has closed.</param>
    /// <param name="state">The view's state: "Opening", "Opened" or "Closing".</param>
    public static void UiState(UiType type, string name = "", string state = "") => Report(Row.Page + (int)type, name, state);

    private static void Report(Row row, string name, string state = "") => Reports[(int)row] = (name, state, Clock.RealTime);

    private static void Draw() => Overlay.Label(new(12, Screen.Height * 0.2f, Screen.Width, Screen.Height), Summary, Screen.Height / 55, Color.White);

    private static void Follow<T>(UiType type) where T : RegisteredView<T>, IViewKind
    {
        RegisteredView<T>.OpenStart += view => UiState(type, view.Name, "Opening");
        RegisteredView<T>.OpenComplete += view => UiState(type, view.Name, "Opened");
        RegisteredView<T>.CloseStart += view => UiState(type, view.Name, "Closing");
        RegisteredView<T>.CloseComplete += _ => UiState(type);
    }
}
