namespace Lumora.Events;

/// <summary>Content of the popup that tells the player that an event has ended. Its only button is animated to draw attention.</summary>
public abstract class BaseEventFinishedPopupContent : BaseEventBackButtonContent
{
    private const float PunchDelay = 3;

    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private ShinyButton _okButton = null!;

    public event Action? OkClick;

    public BaseUiAnimation Animation => _animation;
    public ShinyButton OkButton => _okButton;

    public virtual void OnOpenComplete()
    {
        _okButton.Click += OnOkClicked;
        _okButton.StartPunch(PunchDelay);
    }

    public void OnCloseStart()
    {
        _okButton.Click -= OnOkClicked;
        _okButton.StopPunch();
    }

    private void OnOkClicked() => OkClick.Raise();
}
