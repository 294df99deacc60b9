namespace Lumora;

/// <summary>Reads the main page's parameters with their defaults, since they are null until the page has been opened.</summary>
public static class MainPageParamExtensions
{
    public static MainTopBarSettings GetMainTopBarSettings(this MainPage.MainPageParams? param) => param?.MainTopBarSettings ?? MainTopBarSettings.Default;
    public static bool GetPlayButtonLocked(this MainPage.MainPageParams? param) => param?.PlayButtonLocked ?? false;
}
