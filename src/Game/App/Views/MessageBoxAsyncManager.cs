namespace Lumora;

/// <summary>Opens message boxes for callers that wait until they have closed.</summary>
public static class MessageBoxAsyncManager
{
    /// <summary>Opens a message box, and returns when it has closed or could not open.</summary>
    public static Task OpenAndWaitClose<T>(ViewParam? viewParam = null) where T : BaseMessageBox =>
        (viewParam ?? new()).UntilGone(MessageBoxManager.Open<T>);
}
