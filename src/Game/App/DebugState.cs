namespace Lumora;

/// <summary>Where testers read what is on screen. This build has no such overlay.</summary>
public static class DebugState
{
    public enum UiType { Page = 0, Popup = 1, MessageBox = 2 }

    /// <summary>One of the steps right after the first scene.</summary>
    public static void Init()
    {
        Follow<BasePage>(UiType.Page);
        Follow<BasePopup>(UiType.Popup);
        // Those who read it know message boxes as popups.
        Follow<BaseMessageBox>(UiType.Popup);
    }

    /// <param name="type">The kind of view.</param>
    /// <param name="name">Empty, like the state, when the view has closed.</param>
    /// <param name="state">"Opening", "Opened" or "Closing".</param>
    public static void UiState(UiType type, string name = "", string state = "") { }

    private static void Follow<T>(UiType type) where T : RegisteredView<T>, IViewKind
    {
        RegisteredView<T>.OpenStart += view => UiState(type, view.Name, "Opening");
        RegisteredView<T>.OpenComplete += view => UiState(type, view.Name, "Opened");
        RegisteredView<T>.CloseStart += view => UiState(type, view.Name, "Closing");
        RegisteredView<T>.CloseComplete += _ => UiState(type);
    }
}
