using Engine;

namespace Velmoran.UI;

/// <summary>One of the buttons of a <see cref="TabView"/>, with what it opens. How it looks is up to its subclass.</summary>
public class Tab : Element, IClickable
{
    public TabContent Content = null!;

    public event Action? Click;

    public void Init()
    {
        Content.Init();
        OnDeactivate(true);
    }

    public void OpenInstantly()
    {
        OnActivate(true);
        Content.Object.SetActive(true);
        Content.OpenInstantly();
    }

    public void CloseInstantly()
    {
        OnDeactivate(true);
        Content.CloseInstantly();
        Content.Object.SetActive(false);
    }

    public void Open(Tab? prevTab, Action? onComplete)
    {
        OnActivate(false);
        Content.Open(prevTab, onComplete);
    }

    public void Close(Tab? nextTab, Action? onComplete)
    {
        OnDeactivate(false);
        Content.Close(nextTab, onComplete);
    }

    public virtual void OnClick() => Click.Raise();

    /// <param name="isForced">Whether the tab changes without a transition.</param>
    protected virtual void OnActivate(bool isForced) { }
    protected virtual void OnDeactivate(bool isForced) { }
}
