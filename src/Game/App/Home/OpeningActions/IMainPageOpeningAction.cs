namespace Lumora;

/// <summary>Something that may be due when the main page has opened. The page's template lists all actions in their order.</summary>
public interface IMainPageOpeningAction
{
    /// <summary>Whether the action is due. It is asked at every opening, so it must be fast and load nothing.</summary>
    bool IsActive { get; }
    /// <summary>Whether the actions behind this one wait for the next opening. It is asked after <see cref="Perform"/>.</summary>
    bool PreventOther => false;
    bool RunInTutorial => false;

    Task Perform();
}
