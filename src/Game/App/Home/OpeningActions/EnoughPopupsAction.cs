namespace Lumora;

/// <summary>Holds back those behind it when so many popups have come since the player was last on a board. They wait until she is back from one.</summary>
public sealed class EnoughPopupsAction : IMainPageOpeningAction
{
    [Stored] private int _most;

    public bool IsActive => BasePage.GetPage<MainPage>() is { } page && page.PopupsSinceBoard >= _most;
    public bool PreventOther => true;

    public Task Perform() => Task.CompletedTask;
}
