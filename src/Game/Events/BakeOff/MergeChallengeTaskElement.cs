using Lumora.Localization;
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>
/// The bake-off's card on the order strip. The baker kneads while the player earns; when the price of a step is reached, the dough becomes a loaf and
/// the prize can be taken. Earnings and prizes are saved before anything moves, and the card only shows them.
/// </summary>
public sealed class MergeChallengeTaskElement : ListElement, ITaskVisibilityLevel, IClickable, Velmoran.ObjectPool.IReleasable
{
    public const string PoolKey = "MergeChallengeTaskElement";
    /// <summary>
    /// How long coins fly to their counter before the card's progress bar moves, in seconds. For the same time the card then cannot be touched.
    /// </summary>
    private const double CoinTime = 1.5;
    private const float FlightTime = 0.4f;

    [Stored] private SkeletonAnimation _characterAnimation = null!;
    [Stored] private string _animationName = "", _completedAnimationName = "";
    [Stored] private ProgressBar _progressBar = null!;
    [Stored] private Text _progressText = null!, _timerText = null!;
    [Stored] private Image _backgroundImage = null!, _dough = null!;
    [Stored] private TaskListElementGreenButton _collectButton = null!;
    [Stored] private SceneObject _timerContainer = null!, _countContainer = null!;
    /// <summary>
    /// The views of a prize, of which one is shown: the first for a prize of one kind of token, the second for two kinds, and so on.
    /// </summary>
    [Stored] private MergeChallengeProgressRewardView[] _rewardsViews = [];
    [Stored] private Sprite _commonBackSprite = null!, _completedBackSprite = null!;
    /// <summary>The pictures of the dough, from the start of the kneading to the finished loaf.</summary>
    [Stored] private List<Sprite> _doughs = [];
    [Stored] private ParticleSystem _flour = null!;

    private ShownTime _shownTime;
    private Tween? _progressbarTextTween;
    /// <summary>
    /// The number of times that the card has begun to count up earnings. Of several counts at the same time, only the last one makes the card
    /// touchable again.
    /// </summary>
    private int _counts;
    private int _shown;
    private bool _isComplete;

    /// <summary>
    /// Raised when a prize has flown to the board and the popup that follows has been opened. All listeners are removed when the card returns to its
    /// pool.
    /// </summary>
    public event Action? Paid;
    /// <summary>Raised by a tap that leads to the popup. All listeners are removed when the card returns to its pool.</summary>
    public event Action? Tapped;

    public float VisibilityLevel => 2.8f;
    /// <summary>Whether a prize is being paid. The card does not leave the strip during that time.</summary>
    public bool IsPaying { get; private set; }
    public TaskListElementGreenButton CollectButton => _collectButton;
    /// <summary>Whether a prize can be taken, and the button for it can be clicked.</summary>
    public bool CanBeCollected => !IsPaying && _collectButton.IsShowed && Collider!.Enabled && MergeChallengeDataManager.IsCurrentCheckPointCollectable;

    private static int Price => MergeChallengeDataManager.GetCurrentCheckpointPrice();

    public void Init()
    {
        MergeChallengeDataManager.TimerTicked += OnTimerTicked;
        MergeChallengeDataManager.EventFinished += OnEventFinished;
        MergeChallengeDataManager.CurrencyChanged += OnCurrencyEarned;
        _timerContainer.SetActive(MergeChallengeDataManager.IsEventRunning);
        _shownTime = default;
        OnTimerTicked(MergeChallengeDataManager.TimeLeft);
        _collectButton.Hide();
        _isComplete = false;
        UpdateRewards();
        ShowState(isComplete: false);
        ShowCount();
        Rest().Forget();
    }

    public void OnClick()
    {
        // A prize that can be taken is taken with the button, not with a click on the card.
        if (IsPaying || MergeChallengeDataManager.IsCurrentCheckPointCollectable)
            return;
        Tapped.Raise();
        SetTouchable(false);
        var inUse = Alive;
        PopupManager.Open<MergeChallengeProgressPopup>(new MergeChallengeProgressPopup.Param { Opened = Wake, Rejected = Wake, Dropped = Wake }, closeLast: false);

        void Wake()
        {
            if (!inUse.IsCancellationRequested)
                SetTouchable(true);
        }
    }

    public void OnReleased()
    {
        MergeChallengeDataManager.TimerTicked -= OnTimerTicked;
        MergeChallengeDataManager.EventFinished -= OnEventFinished;
        MergeChallengeDataManager.CurrencyChanged -= OnCurrencyEarned;
        _progressbarTextTween?.Kill();
        _counts++;
        (Paid, Tapped, IsPaying) = (null, null, false);
    }

    protected override void OnWake() => _collectButton.Click += () => OnCollectButtonClicked().Forget();

    private void OnTimerTicked(TimeSpan timeLeft)
    {
        if (_shownTime.Changes(timeLeft))
            _timerText.Value = timeLeft.ToTimerText();
    }

    private void OnEventFinished() => _timerContainer.SetActive(false);
    private void OnCurrencyEarned() => CountUp(CoinTime).Forget();

    private void UpdateRewards()
    {
        if (MergeChallengeDataManager.IsAllCheckPointsCollected)
            return;
        var rewards = MergeChallengeDataManager.GetCheckpointRewards(MergeChallengeDataManager.CurrentCheckPointIndex);
        for (var i = 0; i < _rewardsViews.Length; i++)
            _rewardsViews[i].Object.SetActive(i == rewards.Count - 1);
        _rewardsViews.ElementAtOrDefault(rewards.Count - 1)?.SetData(rewards, isCollected: false);
    }

    private async Task CountUp(double delay)
    {
        var count = ++_counts;
        SetTouchable(false);
        await Wait.Seconds(delay, Alive);
        // A later count includes everything earned in the meantime.
        if (count != _counts || IsPaying)
            return;
        await PlayCount();
        if (count == _counts)
            await Rest();
    }

    /// <summary>Makes the card untouchable until the coins that the player has just earned have reached their counter.</summary>
    private async Task Rest()
    {
        var count = _counts;
        SetTouchable(false);
        await Wait.Seconds(CoinTime, Alive);
        var bar = MainTopBar.Get(MergeChallengeConfig.ProgressBarParams.CollectableCurrency);
        await Wait.Until(() => count != _counts || bar is not { IsAnimationPlaying: true }, Alive);
        if (count == _counts && !IsPaying)
            SetTouchable(true);
    }

    private async Task PlayCount()
    {
        var price = Price;
        if (price <= 0 || (_isComplete && MergeChallengeDataManager.CollectedCurrency >= price))
        {
            ShowCount();
            return;
        }
        var (from, to) = (_shown, Math.Min(MergeChallengeDataManager.CollectedCurrency, price));
        if (_isComplete)
            ShowState(isComplete: false);
        _progressBar.SetValue((float)to / price, animated: true);
        _progressbarTextTween?.Kill();
        _progressbarTextTween = Tween.Progress(share => Show((int)MathF.Round(from + (to - from) * share), price), _progressBar.Duration).BindTo(this);
        await _progressbarTextTween.Ended(Alive);
        ShowCount();
    }

    private void ShowCount()
    {
        var price = Price;
        // Without a price in this room there is nothing to count.
        _countContainer.SetActive(price > 0);
        if (price <= 0)
            return;
        Show(Math.Min(MergeChallengeDataManager.CollectedCurrency, price), price);
        _progressBar.SetValue((float)_shown / price, animated: false);
        if (_shown == price && !_isComplete)
            ShowState(isComplete: true);
    }

    private void Show(int count, int price)
    {
        _shown = count;
        _progressText.Value = $"{count}/{price}";
        if (!_isComplete)
            _dough.Sprite = _doughs[count * 2 < price ? 0 : 1];
    }

    private void ShowState(bool isComplete)
    {
        var hasChanged = _isComplete != isComplete;
        _isComplete = isComplete;
        _backgroundImage.Sprite = isComplete ? _completedBackSprite : _commonBackSprite;
        _dough.Sprite = _doughs[isComplete ? ^1 : 0];
        _characterAnimation.SetAnimation(0, isComplete ? _completedAnimationName : _animationName, loop: true).Time = Chance.Value * 0.9f;
        if (!isComplete)
        {
            if (hasChanged)
                _collectButton.DoHide().Forget();
            return;
        }
        _progressText.Value = Texts.Common.Done;
        _collectButton.DoShow(enableCollider: false).Forget();
        _dough.Transform.Change(scale: 1.25f, duration: 0.45f);
        _flour.Play();
    }

    private async Task OnCollectButtonClicked()
    {
        if (IsPaying || !MergeChallengeDataManager.IsCurrentCheckPointCollectable)
            return;
        Tapped.Raise();
        var inUse = Alive;
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        (IsPaying, _counts) = (true, _counts + 1);
        SetTouchable(false);
        var rewards = MergeChallengeDataManager.GetCheckpointRewards(MergeChallengeDataManager.CurrentCheckPointIndex);
        MergeChallengeDataManager.CollectCurrentCheckPoint();
        await AddRewards(rewards).WaitAsync(inUse);
        PopupManager.Open<MergeChallengeProgressPopup>(new MergeChallengeProgressPopup.Param { ShouldPlayNewCheckpointAnimation = true, Opened = GoOn, Rejected = GoOn, Dropped = GoOn }, closeLast: false);

        void GoOn()
        {
            if (inUse.IsCancellationRequested)
                return;
            IsPaying = false;
            UpdateRewards();
            ShowState(isComplete: false);
            CountUp(0).Forget();
            // After the last prize this removes the card, which the popup now hides.
            Paid.Raise();
        }
    }

    /// <summary>Lets the tokens of a prize fly to the board, one after the other. They belong to the player already.</summary>
    private async Task AddRewards(IReadOnlyList<MergeChallengeTokenReward> rewards)
    {
        if (_rewardsViews.ElementAtOrDefault(rewards.Count - 1) is not { } view)
            return;
        foreach (var (i, reward) in rewards.Index())
        {
            var icon = view.RewardsElements[i];
            var from = new RewardFlight(icon.Transform.Position - new Vector3(0, 0, 3), FlightTime, Scaled: false, view.RewardsElements[0].Transform.LocalScale, SortsTaskList: false);
            view.Empty(i);
            await GameService.MainGameContainer.MergeRewardManager.FlyKept(reward.Token, reward.Amount, from);
        }
    }

    private void SetTouchable(bool isTouchable)
    {
        Collider!.Enabled = isTouchable;
        if (_collectButton.IsShowed)
            _collectButton.Button.Collider!.Enabled = isTouchable;
    }
}
