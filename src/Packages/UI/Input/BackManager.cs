namespace Velmoran.UI;

/// <summary>Gives the device's back key to the topmost view.</summary>
public static class BackManager
{
    /// <summary>While false, the key does nothing.</summary>
    public static bool ActiveInput { get; set; } = true;

    /// <summary>One of the steps right after the first scene.</summary>
    public static void Init() => InputManager.BackKeyPressed += OnBackKeyPressed;

    private static void OnBackKeyPressed()
    {
        View? view = BaseMessageBox.Top;
        view ??= BasePopup.Top;
        view ??= BasePage.TopPage;
        // What a finger cannot reach, the key cannot either.
        if (ActiveInput && view != null && !Blocker.Covers(view.Object.Layer))
            view.BackPressed();
    }
}
