namespace Lumora;

/// <summary>For flows that go on when a popup is gone.</summary>
public static class PopupAsyncManager
{
    /// <summary>
    /// Done when the popup has closed, or when it does not come. One that another popup replaces counts as closed,
    /// although it returns.
    /// </summary>
    public static Task OpenAndWaitClose<T>(ViewParam? viewParam = null) where T : BasePopup =>
        (viewParam ?? new()).UntilGone(param => PopupManager.Open<T>(param, closeLast: false));
}
