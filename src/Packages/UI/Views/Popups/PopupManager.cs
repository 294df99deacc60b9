namespace Velmoran.UI;

/// <summary>Opens and loads the popups of the game.</summary>
public static class PopupManager
{
    public static void Open<T>(ViewParam? viewParam, bool closeLast) where T : BasePopup => BasePopup.Open<T>(viewParam, closeLast);
    public static Task LoadAllAsync() => BasePopup.LoadAllAsync();
    public static Task LoadAllAsync(Predicate<Type> predicate) => BasePopup.LoadAllAsync(predicate);
}
