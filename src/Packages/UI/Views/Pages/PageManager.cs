/*
 * Passes each call unchanged to the static method of the same name on BasePage and holds no state,
 * so a change in behaviour belongs there.
 */
namespace Velmoran.UI;

/// <summary>Opens and loads the pages of the game.</summary>
public static class PageManager
{
    public static void Open<T>(ViewParam? param = null) where T : BasePage => BasePage.Open<T>(param);
    public static void Open(Type type, ViewParam? param) => BasePage.Open(type, param);
    public static void OpenLoadingPage(ViewParam? param = null) => BasePage.OpenLoadingPage(param);
    public static Task LoadLoadingPageAsync() => BasePage.LoadLoadingPageAsync();
    /// <summary>
    /// Takes only the pages whose ViewConfig has Preload set, not the whole path table.
    /// </summary>
    public static Task LoadAllAsync() => BasePage.LoadAllAsync();
    public static Task LoadAllAsync(Predicate<Type> predicate) => BasePage.LoadAllAsync(predicate);
}
