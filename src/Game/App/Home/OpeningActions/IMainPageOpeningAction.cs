namespace Lumora;

/// <summary>Something that may be due when the main page has opened. The page's template lists them in their order.</summary>
public interface IMainPageOpeningAction
{
    /// <summary>Asked at every opening, when its turn comes: it must be cheap and load nothing.</summary>
    bool IsActive { get; }
    /// <summary>Those behind it wait for the next opening, even when it has shown nothing.</summary>
    bool PreventOther => false;
    bool RunInTutorial => false;

    Task Perform();
}
