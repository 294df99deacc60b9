namespace Velmoran.UI;

/// <summary>Gives the device's back key to the topmost view.</summary>
public static class BackManager
{
    /// <summary>Whether the back key does anything.</summary>
    public static bool ActiveInput { get; set; } = true;

    /// <summary>Begins to listen to the back key. Called once, right after the first scene.</summary>
    public static void Init() => InputManager.BackKeyPressed += OnBackKeyPressed;

    private static void OnBackKeyPressed()
    {
        View? view = BaseMessageBox.Top;
        view ??= BasePopup.Top;
        view ??= BasePage.TopPage;
        // The key does not reach a view that is blocked from touches either.
        if (ActiveInput && view != null && !Blocker.Covers(LayerManager.GetLayer(view.Type)))
            view.BackPressed();
    }
}
