using Lumora.Localization;
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>
/// Shows the player's progress in the bake-off: the baker's oven with a roll for each step. After the end it shows the
/// result once, and leads to a prize that has not been taken.
/// </summary>
public sealed class MergeChallengeProgressPopup : Popup<MergeChallengeProgressPopup.Param>
{
    public new sealed class Param : ViewParam
    {
        /// <summary>
        /// Whether the player has just taken a prize. The popup then first shows the progress before that, and animates the change.
        /// </summary>
        public bool ShouldPlayNewCheckpointAnimation;
    }

    private const float PunchDelay = 3, SpeechScale = 1.25f, SpeechTime = 0.5f;

    [Stored] private SkeletonAnimation _characterAnimation = null!;
    [Stored] private Text _titleText = null!, _characterSpeechText = null!, _progressText = null!, _playButtonText = null!, _timerText = null!, _completedText = null!;
    [Stored] private SceneObject _characterSpeechContainer = null!, _timerContainer = null!;
    [Stored] private MergeChallengeRewardsView _rewardsView = null!;
    [Stored] private ShinyButton _playButton = null!;
    [Stored] private ProgressBar _currentCheckPointProgressBar = null!;
    [Stored] private MergeChallengeProgressRewardView _currentCheckPointRewardView = null!;
    /// <summary>Shows and hides what the popup contains while there is a step for the player to reach.</summary>
    [Stored] private BaseUiAnimation _runningStateAnimation = null!;
    /// <summary>Shows and hides what the popup contains when there is no step left to reach.</summary>
    [Stored] private BaseUiAnimation _completedStateAnimation = null!;
    /// <summary>The picture of the cake that the baker presents, which is a different one for each step.</summary>
    [Stored] private Image _cake = null!;
    [Stored] private List<Sprite> _cakes = [];
    /// <summary>The dough behind the baker, which is shown until the player has taken all prizes.</summary>
    [Stored] private SceneObject _dough = null!;
    /// <summary>The crust that is shown in place of the dough when the player has taken all prizes.</summary>
    [Stored] private SceneObject _crust = null!;
    /// <summary>The ears of wheat that are shown in place of the play button when no prize is left to play for.</summary>
    [Stored] private SceneObject _wheat = null!;
    [Stored] private ParticleSystem _confetti = null!;

    private bool _shouldPlayNewCheckpointAnimation, _isCollectedAnimationState, _showsEnd;
    private Tween? _currentRewardProgressbarTween;

    public static event Action? PlayButtonClicked;

    public ShinyButton PlayButton => _playButton;

    private static int Step => MergeChallengeDataManager.CurrentCheckPointIndex;
    private static bool IsEventRunning => MergeChallengeDataManager.IsEventRunning;
    private static bool AreAllCollected => MergeChallengeDataManager.IsAllCheckPointsCollected;
    /// <summary>Whether the player has taken all prizes that can be had.</summary>
    private static bool IsCollectedState => AreAllCollected || (!IsEventRunning && !MergeChallengeDataManager.IsCurrentCheckPointCollectable);

    protected override void OnCreate()
    {
        base.OnCreate();
        _playButton.Click += OnPlayButtonClicked;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _shouldPlayNewCheckpointAnimation = ViewParam.ShouldPlayNewCheckpointAnimation && Step > 0;
        _isCollectedAnimationState = IsCollectedState && !_shouldPlayNewCheckpointAnimation;
        _showsEnd = !IsEventRunning;
        ToggleButtonsColliders(false);
        _titleText.Value = MergeChallengeConfig.GlobalParams.Title;
        _rewardsView.Init(_shouldPlayNewCheckpointAnimation);
        UpdatePlayButtonState();
        ShowStep(_shouldPlayNewCheckpointAnimation);
        _characterSpeechText.Value = GetSpeech(_shouldPlayNewCheckpointAnimation);
        _timerContainer.SetActive(IsEventRunning);
        OnTimerTicked(MergeChallengeDataManager.TimeLeft);
        MergeChallengeDataManager.TimerTicked += OnTimerTicked;
        _characterAnimation.Enter();
    }

    protected override Task DoShow()
    {
        _runningStateAnimation.Hide();
        _completedStateAnimation.Hide();
        _rewardsView.Hide();
        return Task.WhenAll(base.DoShow(), ShownState.DoShow(0), _rewardsView.DoShow());
    }

    protected override Task DoHide() => Task.WhenAll(base.DoHide(), ShownState.DoHide(0), _rewardsView.DoHide());

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        // The card on the order strip, on which a remaining prize is taken, only appears after this.
        if (!IsEventRunning)
            MergeChallengeDataManager.OnStartPopupShown();
        GoOn().Forget();
        if (!_showsEnd)
            CloseAtTheEnd().Forget();
    }

    protected override void OnCloseStart()
    {
        base.OnCloseStart();
        _currentRewardProgressbarTween?.Kill();
        _playButton.StopPunch();
        MergeChallengeDataManager.TimerTicked -= OnTimerTicked;
    }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        if (_showsEnd)
            MergeChallengeDataManager.OnResultShown();
    }

    private BaseUiAnimation ShownState => _isCollectedAnimationState ? _completedStateAnimation : _runningStateAnimation;

    private static string GetSpeech(bool isPrevCheckpoint) => true switch
    {
        _ when isPrevCheckpoint => MergeChallengeDataManager.CheckPoints[Step - 1].CharacterSpeech,
        _ when AreAllCollected => MergeChallengeConfig.GlobalParams.CompletionText,
        _ when IsEventRunning => MergeChallengeDataManager.CheckPoints[Step].CharacterSpeech,
        _ when MergeChallengeDataManager.IsCurrentCheckPointCollectable => MergeChallengeConfig.GlobalParams.CollectRewardText,
        _ => Texts.MergeChallengePopup.EventEnded,
    };

    private async Task GoOn()
    {
        if (_shouldPlayNewCheckpointAnimation)
            await PlayNewCheckpoint().WaitAsync(Alive);
        ToggleButtonsColliders(true);
        _playButton.StartPunch(PunchDelay);
    }

    // The event may have ended while the popup opened.
    private async Task CloseAtTheEnd()
    {
        await Wait.Until(() => !IsEventRunning && ViewState == ViewState.Opened, Alive);
        Close();
    }

    /// <summary>Animates the change from the step that the player has completed to the next one.</summary>
    private async Task PlayNewCheckpoint()
    {
        await _rewardsView.UpdateProgressBar();
        await Wait.Seconds(0.3, Alive);
        if (IsCollectedState)
        {
            await _runningStateAnimation.DoHide(0);
            _isCollectedAnimationState = true;
            ShowStep(isPrevCheckpoint: false);
            if (AreAllCollected)
                _confetti.Play();
            await Task.WhenAll(Speak(0.35), _completedStateAnimation.DoShowWithoutDelay());
            return;
        }
        ShowStep(isPrevCheckpoint: false);
        ShowProgress(0, MergeChallengeDataManager.GetCurrentCheckpointPrice());
        _progressText.Transform.Change(scale: SpeechScale, duration: SpeechTime);
        _currentCheckPointRewardView.Transform.Change(scale: SpeechScale, duration: SpeechTime);
        await Speak(0);
        await CountUp();
    }

    private async Task Speak(double delay)
    {
        await Wait.Seconds(delay, Alive);
        _characterSpeechText.Value = GetSpeech(isPrevCheckpoint: false);
        await _characterSpeechContainer.Transform.Change(scale: SpeechScale, duration: SpeechTime).Ended(Alive);
    }

    private void ShowStep(bool isPrevCheckpoint)
    {
        var step = isPrevCheckpoint ? Step - 1 : Step;
        _cake.Sprite = _cakes[Math.Clamp(step, 0, _cakes.Count - 1)];
        var hasWon = AreAllCollected && !isPrevCheckpoint;
        _dough.SetActive(!hasWon);
        _crust.SetActive(hasWon);
        _completedText.Value = AreAllCollected ? Texts.MergeChallengePopup.ChallengeCompleted : Texts.MergeChallengePopup.EventEnded;
        _currentCheckPointRewardView.SetData(MergeChallengeDataManager.GetCheckpointRewards(step), isCollected: false);
        var price = MergeChallengeDataManager.GetCheckpointPrice(step);
        ShowProgress(isPrevCheckpoint ? price : Math.Min(MergeChallengeDataManager.CollectedCurrency, price), price);
    }

    // Without a price in this room there is no target to show.
    private void ShowProgress(int count, int price)
    {
        _progressText.Value = price > 0 ? $"{count}/{price}" : "";
        _currentCheckPointProgressBar.SetValue(price > 0 ? (float)count / price : 0, animated: false);
    }

    /// <summary>Fills the progress bar of the new step with what was left over from the last one.</summary>
    private async Task CountUp()
    {
        var price = MergeChallengeDataManager.GetCurrentCheckpointPrice();
        var count = Math.Min(MergeChallengeDataManager.CollectedCurrency, price);
        if (count <= 0)
            return;
        _currentCheckPointProgressBar.SetValue((float)count / price, animated: true);
        _currentRewardProgressbarTween = Tween.Progress(share => _progressText.Value = $"{(int)MathF.Round(count * share)}/{price}", _currentCheckPointProgressBar.Duration).BindTo(this);
        await _currentRewardProgressbarTween.Ended(Alive);
    }

    private void UpdatePlayButtonState()
    {
        var canPlay = !IsEventRunning || !AreAllCollected || _shouldPlayNewCheckpointAnimation;
        _playButton.Object.SetActive(canPlay);
        _wheat.SetActive(!canPlay);
        _playButtonText.Value = IsCollectedState ? Texts.Common.OK : IsEventRunning ? Texts.Common.Play : Texts.MergeChallengePopup.CollectReward;
    }

    private void ToggleButtonsColliders(bool isOn) => (_playButton.Collider!.Enabled, BackButton!.Collider!.Enabled) = (isOn, isOn);
    private void OnTimerTicked(TimeSpan timeLeft) => _timerText.Value = timeLeft.ToTimerText();

    private void OnPlayButtonClicked()
    {
        Close();
        if (_isCollectedAnimationState)
            return;
        PlayButtonClicked.Raise();
        if (!BasePage.IsOpened<MergePage>())
            TransitionManager.OpenPageBehindFade<MergePage>();
    }
}
