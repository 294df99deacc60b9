namespace Velmoran.UI;

/// <summary>Opens and loads the message boxes of the game.</summary>
public static class MessageBoxManager
{
    public static void Open<T>(ViewParam? viewParam = null) where T : BaseMessageBox => BaseMessageBox.Open<T>(viewParam);
    public static Task LoadAllAsync() => BaseMessageBox.LoadAllAsync();
    public static Task LoadAllAsync(Predicate<Type> predicate) => BaseMessageBox.LoadAllAsync(predicate);
}
