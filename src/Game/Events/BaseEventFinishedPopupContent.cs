namespace Lumora.Events;

/// <summary>The look of an event's goodbye. Its one button calls for attention.</summary>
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
