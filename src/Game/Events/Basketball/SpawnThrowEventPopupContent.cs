/*
 * Fills the basketball event's popup for the state it was opened in, and reports to
 * SpawnThrowEventManager when the player has seen the start or the result. SpawnThrowEventPopup
 * drives it in a fixed order: OnOpenStart, OnOpenComplete, then OnCloseStart. OnOpenStart stores
 * the state from the view parameter, and the later steps branch on it. Points, reward and timer
 * are read from the manager while the popup opens, and only the countdown keeps running after
 * that.
 */
using Lumora.Localization;
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>The content of the popup of a basketball event, for each of its states.</summary>
public sealed class SpawnThrowEventPopupContent : BaseEventBackButtonContent
{
    public struct DescriptionOptions
    {
        public bool IsEnabled;
        public float PositionY;
    }

    private const float PunchDelay = 3;

    /// <summary>
    /// Needs an entry for each state the popup can open in, because OnOpenStart looks the state up
    /// without a check.
    /// </summary>
    [Stored] private SerializedDictionary<SpawnThrowEventPopupState, DescriptionOptions> _descriptionOptions = [];
    [Stored] private SceneObject _description = null!, _parentDescription = null!;
    [Stored] private SceneObject _timer = null!, _startState = null!, _inProgressState = null!, _endState = null!;
    /// <summary>An animation that shows how the event is played.</summary>
    [Stored] private SceneObject _game = null!;
    [Stored] private Text _timerText = null!, _beginPoints = null!, _pointsText = null!, _progressText = null!, _amount = null!, _score = null!;
    [Stored] private ShinyAnimatedButton _beginButton = null!, _okButton = null!;
    [Stored] private Image _progress = null!;
    [Stored] private TokenSpriteElementWithTooltip _progressbarReward = null!;
    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private SoundClip? _endSound;

    private readonly CountdownLabel _countdown = new();

    public event Action? BeginClicked;

    public BaseUiAnimation Animation => _animation;
    public SpawnThrowEventPopupState PopupState { get; private set; }

    public ShinyAnimatedButton? Button => PopupState switch
    {
        SpawnThrowEventPopupState.Start => _beginButton,
        SpawnThrowEventPopupState.End => _okButton,
        _ => null,
    };

    public void OnOpenStart(SpawnThrowEventPopupViewParam viewParam)
    {
        // These handlers are removed again in OnCloseStart, so the two methods must stay in step.
        _beginButton.Click += OnBeginButtonClicked;
        _okButton.Click += OnBackClicked;

        PopupState = viewParam.State;
        var isEnd = PopupState == SpawnThrowEventPopupState.End;
        var description = _descriptionOptions[PopupState];
        _parentDescription.SetActive(description.IsEnabled);
        _description.SetActive(description.IsEnabled);
        _description.Transform.SetLocalPositionY(description.PositionY);
        _startState.SetActive(PopupState == SpawnThrowEventPopupState.Start);
        _inProgressState.SetActive(PopupState == SpawnThrowEventPopupState.InProgress);
        _endState.SetActive(isEnd);
        _timer.SetActive(!isEnd);
        _game.SetActive(!isEnd);

        _beginPoints.Value = $"+{SpawnThrowEventManager.CurrentConfig?.BallPoints}";
        _score.Value = $"{SpawnThrowEventManager.CurrentProgress}";
        if (!isEnd)
            _countdown.Follow(SpawnThrowEventManager.Timer, _timerText);
        if (PopupState == SpawnThrowEventPopupState.InProgress)
            ShowProgress();
    }

    public void OnOpenComplete()
    {
        Button?.StartPunch(PunchDelay);
        if (PopupState == SpawnThrowEventPopupState.End)
            _endSound.PlaySound();
    }

    public void OnCloseStart()
    {
        _beginButton.Click -= OnBeginButtonClicked;
        _okButton.Click -= OnBackClicked;
        _countdown.Leave();
        TooltipManager.DoHide();
        // PopupState has not changed since the opening, so this is the same button that
        // OnOpenComplete started.
        Button?.StopPunch();
        // Closing is what counts as having seen the popup. After the start, the manager raises
        // StartPopupShown, which brings the hoop onto the board. After the result, it sets up the
        // next event. The progress view reports nothing.
        if (PopupState == SpawnThrowEventPopupState.End)
            SpawnThrowEventManager.OnEndPopupShown();
        else if (PopupState == SpawnThrowEventPopupState.Start)
            SpawnThrowEventManager.OnStartPopupShown();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // Covers a destruction that no OnCloseStart came before.
        _countdown.Leave();
    }

    private void ShowProgress()
    {
        if (SpawnThrowEventManager.CurrentConfig is not { } config)
            return;
        _pointsText.Value = Texts.Popup.BasketballEvent.Points(config.BallPoints);
        // The target counts from the checkpoint's own start, not from zero. If the checkpoint
        // starts at 50 and needs 30, 62 points show as "12/30" with the bar at 0.4.
        var (from, target) = config.GetPointsBounds(SpawnThrowEventManager.CurrentCheckpoint);
        var progress = SpawnThrowEventManager.CurrentProgress - from;
        (_progress.FillAmount, _progressText.Value) = (target > 0 ? (float)progress / target : 0, $"{progress}/{target}");
        if (config.GetReward(SpawnThrowEventManager.CurrentCheckpoint) is not { } reward)
            return;
        _progressbarReward.IsClickEnabled = reward.TokenRewardAmount > 0;
        // A token amount goes before a currency amount: 2 tokens show "x2", while no tokens and 50
        // coins show "x50".
        _amount.Value = $"x{(reward.TokenRewardAmount > 0 ? reward.TokenRewardAmount : reward.CurrencyAmount)}";
        reward.ShowIn(_progressbarReward).Forget();
    }

    private void OnBeginButtonClicked() => BeginClicked.Raise();
}
