namespace Lumora;

/// <summary>Opens popups for callers that wait until they have closed.</summary>
public static class PopupAsyncManager
{
    /// <summary>Opens a popup, and returns when it has closed or could not open. A popup that another one replaces counts as closed, although it
    /// comes back later.</summary>
    public static Task OpenAndWaitClose<T>(ViewParam? viewParam = null) where T : BasePopup =>
        (viewParam ?? new()).UntilGone(param => PopupManager.Open<T>(param, closeLast: false));
}
