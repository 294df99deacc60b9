/*
 * Takes a page through its start hook, animation, complete hook and the caller's callback, in that
 * order; the instant variants skip the animation and leave switching the object on or off to the
 * caller.
 */
namespace Velmoran.UI;

/// <summary>The content behind a tab. It appears and disappears at once, unless a subclass animates it.</summary>
public class TabContent : Element
{
    public void Init() => OnInit();

    public void OpenInstantly()
    {
        OnOpenStart();
        OnOpenComplete();
    }

    public void CloseInstantly()
    {
        OnCloseStart();
        OnCloseComplete();
    }

    public void Open(Tab? prevTab, Action? onComplete)
    {
        OnOpenStart();
        PlayAnimationOpen(prevTab, () =>
        {
            OnOpenComplete();
            onComplete?.Invoke();
        });
    }

    public void Close(Tab? nextTab, Action? onComplete)
    {
        OnCloseStart();
        PlayAnimationClose(nextTab, () =>
        {
            OnCloseComplete();
            onComplete?.Invoke();
        });
    }

    protected virtual void OnInit() { }
    protected virtual void OnOpenComplete() { }
    protected virtual void OnCloseComplete() { }

    /// <summary>
    /// An override must switch the object on itself and invoke onComplete at its end, or
    /// OnOpenComplete never runs and the TabView stays in transition, only noting further tabs
    /// until its next Init.
    /// </summary>
    protected virtual void PlayAnimationOpen(Tab? prevTab, Action? onComplete)
    {
        Object.SetActive(true);
        onComplete?.Invoke();
    }

    protected virtual void PlayAnimationClose(Tab? nextTab, Action? onComplete)
    {
        Object.SetActive(false);
        onComplete?.Invoke();
    }

    protected virtual void OnOpenStart() { }
    protected virtual void OnCloseStart() { }
}
