namespace Lumora.Events;

public sealed class CurrencyFarmingEventFinishedPopupContent : BaseEventBackButtonContent
{
    private const float PunchDelay = 3;

    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private ShinyAnimatedButton _okButton = null!;

    public event Action? OkClick;

    public BaseUiAnimation Animation => _animation;
    public BaseButton OkButton => _okButton;

    public void OnOpenComplete()
    {
        CurrencyFarmingEventDataManager.OnFinishScreenSeen();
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
