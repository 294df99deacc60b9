/*
 * Mirrors the current challenge on the strip, but pays nothing itself. Init sets the whole look
 * from DailyChallengeDataManager; after that OnTick, OnTaskCollected and OnChallengeCollected each
 * renew their own part. Taps leave by two routes: the green button only raises
 * CompleteButtonClicked, while the slot opens the popup and then raises Clicked. Show and Hide
 * share one tween field, so starting either stops the other.
 */
namespace Lumora.Meta;

/// <summary>The daily challenge on the order strip: progress, full reward and time left, and the button that pays when all tasks are done.</summary>
public sealed class DailyChallengeTaskSlot : ListElement, IClickable
{
    public const string PoolKey = "DailyChallengeTaskSlot";

    /// <summary>Holds all that is visible. The strip places the slot itself, so only this part is animated.</summary>
    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private ChallengeRewardView _reward = null!;
    [Stored] private Text _progressText = null!, _timerText = null!;
    [Stored] private Image _progressImage = null!;
    [Stored] private TaskListElementGreenButton _completeButton = null!;
    [Stored] private SceneObject _openState = null!, _completeStateContainer = null!;

    /// <summary>
    /// Lets OnTick leave the text alone while the time to show has not changed.
    /// </summary>
    private ShownTime _shownTime;
    private Tween? _motion;

    public event Action? CompleteButtonClicked;
    /// <summary>Raised when a tap has opened the challenge's popup.</summary>
    public event Action? Clicked;

    public static bool IsAvailable => DailyChallengeDataManager.IsDailyChallengesUnlocked && !DailyChallengeDataManager.IsRewardCollected;
    /// <summary>
    /// The reward's flight starts here when the full reward is paid while the slot is on show.
    /// </summary>
    public Vector3 RewardPosition => _reward.Icon.Transform.Position;
    public TaskListElementGreenButton CompleteButton => _completeButton;

    private Transform Body => _fadeGroup.Transform;

    public Task Init()
    {
        // Goes back to the open look first, since an earlier Init may have left the button
        // showing.
        _completeButton.Hide();
        _openState.SetActive(true);
        _completeStateContainer.SetActive(false);
        if (DailyChallengeDataManager.IsCollected)
            OnChallengeCollected();
        OnTaskCollected();
        // Forgets the time written for the previous challenge before the first tick is applied.
        _shownTime = default;
        OnTick(DailyChallengeDataManager.NextRewardTimer?.TimeLeft ?? default);
        return _reward.Show(DailyChallengeDataManager.CurrentChallenge?.Reward ?? new(), isTask: true);
    }

    /// <param name="callback">Called when the animation has ended. Without an animation it is never called.</param>
    public void Show(bool withAnimation, Action? callback)
    {
        _motion?.Kill();
        // Both branches set alpha, scale and position in full, because Hide leaves the body
        // transparent, shrunk to 0.257 and moved left by half its width.
        _fadeGroup.SetAlpha(withAnimation ? 0 : 1);
        Body.SetLocalScaleXY(withAnimation ? 0.3f : 1).SetLocalPositionX(withAnimation ? -Width / 2 : 0);
        if (!withAnimation)
            return;
        // The fade and the three swells follow one another, 0.133 + 0.166 + 0.1 + 0.1, about 0.5 s
        // in all. The slide to the middle runs beside them, from 0.05 s to 0.25 s.
        _motion = new Sequence()
            .Append(_fadeGroup.Fade(1, 0.133f, FadeElements.All))
            .Append(Swell(1.07f, 0.166f))
            .Append(Swell(0.95f, 0.1f))
            .Append(Swell(1, 0.1f))
            .Insert(0.05, Body.MoveLocalXTo(0, 0.2f).With(Eases.InOutSine))
            .BindTo(this)
            .OnlyOnCompleted(callback);
    }

    public Tween Hide()
    {
        _motion?.Kill();
        // Two swells take 0.368 s, then shrinking, sliding and fading share the last 0.2 s. The
        // tween is returned so that the caller can wait for it before removing the slot.
        return _motion = new Sequence()
            .Append(Swell(0.85f, 0.234f))
            .Append(Swell(1.07f, 0.134f))
            .Append(Swell(0.257f, 0.2f))
            .Join(Body.MoveLocalXTo(-Width / 2, 0.2f))
            .Join(_fadeGroup.Fade(0, 0.2f, FadeElements.All))
            .BindTo(this);
    }

    public void OnTick(TimeSpan timeLeft)
    {
        if (_shownTime.Changes(timeLeft))
            _timerText.Value = timeLeft.ToTimerText();
    }

    public void OnTaskCollected()
    {
        var progress = DailyChallengeDataManager.Progress;
        (_progressText.Value, _progressImage.FillAmount) = (progress.Label, progress.Share);
    }

    /// <summary>
    /// Swaps the open look for the button that claims the full reward. It records nothing, so Init
    /// can call it again to restore this state.
    /// </summary>
    public void OnChallengeCollected()
    {
        _openState.SetActive(false);
        _completeStateContainer.SetActive(true);
        _completeButton.DoShow(enableCollider: true).Forget();
    }

    public void OnClick()
    {
        // A locked challenge, or one whose reward is taken, ignores the tap without sound or
        // event.
        if (!IsAvailable)
            return;
        Sounds.Click.click.PlaySound();
        PopupManager.Open<DailyChallengePopup>(null, closeLast: false);
        Clicked.Raise();
    }

    /// <summary>
    /// Subscribed here because Init can run repeatedly and would add one more handler each time.
    /// </summary>
    protected override void OnWake() => _completeButton.Click += () => CompleteButtonClicked.Raise();

    private Tween Swell(float scale, float duration) => Body.DOScaleXY(scale, duration).With(Eases.InOutSine);
}
