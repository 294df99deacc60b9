namespace Velmoran.UI;

/// <summary>Where the game opens its popups.</summary>
public static class PopupManager
{
    public static void Open<T>(ViewParam? viewParam, bool closeLast) where T : BasePopup => BasePopup.Open<T>(viewParam, closeLast);
    public static Task LoadAllAsync() => BasePopup.LoadAllAsync();
    public static Task LoadAllAsync(Predicate<Type> predicate) => BasePopup.LoadAllAsync(predicate);
}
