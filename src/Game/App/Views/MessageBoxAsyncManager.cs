namespace Lumora;

/// <summary>For flows that go on when a message box is gone.</summary>
public static class MessageBoxAsyncManager
{
    /// <summary>Done when the box has closed, or when it does not come.</summary>
    public static Task OpenAndWaitClose<T>(ViewParam? viewParam = null) where T : BaseMessageBox =>
        (viewParam ?? new()).UntilGone(MessageBoxManager.Open<T>);
}
