namespace Lumora;

/// <summary>For a main page that may never have been opened.</summary>
public static class MainPageParamExtensions
{
    public static MainTopBarSettings GetMainTopBarSettings(this MainPage.MainPageParams? param) => param?.MainTopBarSettings ?? MainTopBarSettings.Default;
    public static bool GetPlayButtonLocked(this MainPage.MainPageParams? param) => param?.PlayButtonLocked ?? false;
}
