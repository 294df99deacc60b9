/*
 * Keeps the countdown text current and forwards clicks on the play button to the popup that owns
 * the content. The popup calls OnOpenStart, OnOpenComplete and OnCloseStart in that order;
 * overrides of the first and last must call the base to keep the handlers paired.
 */
namespace Lumora.Events;

/// <summary>Base class of the content of the popups that lead to the event's board, with the time left and the button that goes there.</summary>
public abstract class AdditionalGridEventInvitationContent : BaseEventBackButtonContent
{
    private const float PunchDelay = 3;

    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private ShinyButton _playButton = null!;
    [Stored] private Text _timerText = null!;

    public event Action? PlayButtonClicked;

    public BaseUiAnimation Animation => _animation;
    public ShinyButton PlayButton => _playButton;

    public virtual void OnOpenStart()
    {
        // Sets the text at once, so no old value is visible until the first tick.
        SetTimerText(AdditionalGridEventDataManager.TimeLeft);
        AdditionalGridEventDataManager.TimerTicked += SetTimerText;
        _playButton.Click += OnPlayClicked;
    }

    public void OnOpenComplete() => _playButton.StartPunch(PunchDelay);

    public virtual void OnCloseStart()
    {
        _playButton.StopPunch();
        _playButton.Click -= OnPlayClicked;
        AdditionalGridEventDataManager.TimerTicked -= SetTimerText;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // Needed when the object is destroyed without closing, as the static event would otherwise
        // keep calling it.
        AdditionalGridEventDataManager.TimerTicked -= SetTimerText;
    }

    private void SetTimerText(TimeSpan timeLeft) => _timerText.Value = timeLeft.ToTimerText();
    private void OnPlayClicked() => PlayButtonClicked.Raise();
}
