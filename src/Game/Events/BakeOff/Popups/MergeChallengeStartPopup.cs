/*
 * Shows the title and the time left while opening, and follows the manager's timer until closing
 * starts. Once fully open, it reports that the start popup was shown and starts the button's
 * punch. A click closes the popup and opens the merge page behind a fade.
 */
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>Tells the player that the bake-off has begun, and leads to the board.</summary>
public sealed class MergeChallengeStartPopup : Popup
{
    private const float PunchDelay = 3;

    [Stored] private Text _titleText = null!, _timerText = null!;
    [Stored] private SkeletonAnimation _characterAnimation = null!;
    [Stored] private ShinyButton _beginButton = null!;

    public ShinyButton BeginButton => _beginButton;

    protected override void OnCreate()
    {
        base.OnCreate();
        _beginButton.Click += OnBeginButtonClicked;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _titleText.Value = MergeChallengeConfig.GlobalParams.Title;
        // Fills in the time at once, as the next tick may come only later.
        OnTimerTicked(MergeChallengeDataManager.TimeLeft);
        MergeChallengeDataManager.TimerTicked += OnTimerTicked;
        _characterAnimation.Enter();
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        MergeChallengeDataManager.OnStartPopupShown();
        _beginButton.StartPunch(PunchDelay);
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        _beginButton.StopPunch();
        // The event is static, so a handler left on it would keep this popup referenced and
        // updated after closing.
        MergeChallengeDataManager.TimerTicked -= OnTimerTicked;
    }

    private void OnTimerTicked(TimeSpan timeLeft) => _timerText.Value = timeLeft.ToTimerText();

    private void OnBeginButtonClicked()
    {
        Close();
        TransitionManager.OpenPageBehindFade<MergePage>();
    }
}
