using Engine;

namespace Velmoran.UI;

/// <summary>An element that can be clicked. The game's own buttons add looks and feedback.</summary>
public class BaseButton : Element, IClickable
{
    public event Action? Click;
    /// <summary>Raised at the next click only. A handler that subscribes again while it runs is forgotten with the rest.</summary>
    public event Action? ClickOnce;

    /// <summary>Raised when any button was clicked, after the button's own events.</summary>
    public static event Action<BaseButton>? StaticClick;

    public virtual void OnClick()
    {
        ClickOnce.Raise();
        ClickOnce = null;
        Click.Raise();
        StaticClick.Raise(this);
    }

    public void Show() => SetVisible(true);
    public void Hide() => SetVisible(false);
    public void SetVisible(bool isVisible) => Object.SetActive(isVisible);
}
