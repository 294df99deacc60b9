/// <summary>Where testers read what is on screen. This build has no such overlay.</summary>
public static class DebugState
{
    public enum UiType { Page = 0, Popup = 1, MessageBox = 2 }

    /// <param name="state">Empty, like the name, when the view has closed.</param>
    public static void UiState(UiType type, string name = "", string state = "") { }
}
