/*
 * Fills the event's start window with its description and its countdown, and passes button clicks
 * and the end of the countdown on as events. The calls belong in the order OnOpenStart,
 * OnOpenComplete, OnCloseStart, and the button reacts only between the last two.
 */
using Lumora.Localization;

namespace Lumora.Events;

public sealed class CurrencyFarmingEventStartPopupContent : BaseEventBackButtonContent
{
    private const float PunchDelay = 3;

    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private ShinyAnimatedButton _beginButton = null!;
    [Stored] private Text _timerText = null!, _descriptionText = null!;

    private readonly CurrencyFarmingEventCountdown _countdown = new();

    public event Action? BeginClicked, TimerElapsed;

    public BaseUiAnimation Animation => _animation;
    public BaseButton BeginButton => _beginButton;

    public void OnOpenStart()
    {
        _descriptionText.Value = Texts.CurrencyFarmingEvent.Description(CurrencyFarmingEventDataManager.EventId);
        _countdown.Follow(_timerText, () => TimerElapsed.Raise());
    }

    public void OnOpenComplete()
    {
        _beginButton.Click += OnBeginClicked;
        _beginButton.StartPunch(PunchDelay);
    }

    public void OnCloseStart()
    {
        _beginButton.Click -= OnBeginClicked;
        _beginButton.StopPunch();
        _countdown.Leave();
    }

    protected override void OnDestroy()
    {
        // The window can be destroyed without OnCloseStart, so the countdown is left here too.
        base.OnDestroy();
        _countdown.Leave();
    }

    private void OnBeginClicked() => BeginClicked.Raise();
}
