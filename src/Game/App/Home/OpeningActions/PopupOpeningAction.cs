namespace Lumora;

/// <summary>Shows one popup and waits until it has closed. The actions behind it wait for the next opening only if the popup really opened.</summary>
public abstract class PopupOpeningAction<T> : IMainPageOpeningAction where T : BasePopup
{
    private bool _hasOpened;

    public abstract bool IsActive { get; }
    public virtual bool PreventOther => StopsWalk && _hasOpened;

    protected virtual bool StopsWalk => true;
    /// <summary>The popup's parameters, created anew for each opening.</summary>
    protected virtual ViewParam Param => new();

    public virtual Task Perform()
    {
        _hasOpened = false;
        var param = Param;
        param.Opened += () => _hasOpened = true;
        return PopupAsyncManager.OpenAndWaitClose<T>(param);
    }
}
