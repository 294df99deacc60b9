using Lumora.Localization;
using Lumora.Online;
using Lumora.Story;

namespace Lumora.Merge;

/// <summary>
/// The card for an order that has not come yet: a grey customer, the time left, and a button that brings the order at once for a video.
/// </summary>
public sealed class UnlockSlotListElement : BaseTaskListElement, ITaskVisibilityLevel
{
    public const string PoolKey = "UnlockSlotListElement";
    public const RewardAdsPlacement Video = RewardAdsPlacement.merge_unlock_slots;

    [Stored] private ShinyAnimatedButton _button = null!;
    [Stored] private Text _timerText = null!;

    private readonly Timer _timer = new();
    private Action? _clickAction;

    public float VisibilityLevel => -2;

    /// <param name="timeLeft">The time until the order comes, in seconds.</param>
    public void Init(float timeLeft, Action onClickAction)
    {
        SetPerson(TaskPerson.Zudo);
        _clickAction = onClickAction;
        StartTimer(timeLeft);
        _button.StartPunch(3);
    }

    /// <summary>Updates the card's countdown to the time at which the order comes. Differences of less than a second are ignored.</summary>
    public void UpdateTime(float timeLeft)
    {
        if (Math.Abs(_timer.TimeLeft.TotalSeconds + 1 - timeLeft) >= 1)
            StartTimer(timeLeft);
    }

    protected override void OnWake()
    {
        base.OnWake();
        _timer.Tick += UpdateTimer;
        _button.Click += OnButtonClicked;
    }

    protected override void OnShowStart() => Analytics.TrackRewardedOffer(Video);

    protected override void Clear()
    {
        _timer.Break();
        _button.StopPunch();
        base.Clear();
    }

    protected override void OnDestroy() => _timer.Break();

    // The countdown is a second shorter, so that it stands at zero when the order comes.
    private void StartTimer(float time)
    {
        _timer.Break();
        _timer.StartTimer(TimeSpan.FromSeconds(Math.Max(0, time - 1)));
    }

    private void UpdateTimer(TimeSpan timeLeft) => _timerText.Value = Texts.Merge.UnlockSlotElement.TimeLeft(timeLeft.ToTimerText());

    private void OnButtonClicked()
    {
        if (!IsLeaving)
            _clickAction?.Invoke();
    }
}
