/*
 * Shows the progress to the next checkpoint as a bar, a count and a box picture, and plays the
 * handing over of prizes. OnApplyAnimationStarted and OnApplyAnimationCompleted must come in
 * pairs, one pair for each flower, because they raise and lower _onTheirWay. Landings take turns
 * through IsRewardCollectingInProgress, and the one whose turn it is runs UpdateProgressBar and
 * then CollectFullBoxes. The amounts come from CurrencyFarmingEventDataManager, while _shown only
 * remembers the count on the screen.
 */
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>
/// The look of the flower event on the order strip: a window with a flower box that fills up. Flowers count as soon as they start to fly, but the box
/// shows them one by one when they arrive. When it is full, it gives the prize.
/// </summary>
public sealed class CurrencyFarmingEventTaskElementContent : Element, IClickable
{
    private const float PunchScale = 1.2f, PunchTime = 0.3f, SlideTime = 0.3f, SlideWay = 3.4f;
    private const int PrizeParticles = 7;

    [Stored] private Text _timerText = null!, _progressText = null!;
    [Stored] private ProgressBar _progressBar = null!;
    [Stored] private CurrencyFarmingEventRewardView _rewardView = null!;
    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private Transform _flyingIndicatorPosition = null!, _vfxTargetTransform = null!, _container = null!;
    [Stored] private Image _box = null!;
    /// <summary>The pictures of the flower box, from the empty one to the full one.</summary>
    [Stored] private List<Sprite> _boxes = [];
    [Stored] private ParticleSystem _soil = null!, _petals = null!;
    [Stored] private SoundClip? _plantSound, _fullSound;

    private readonly CountdownLabel _countdown = new();
    private Tween? _scaleTween, _progressbarTextTween;
    private int _onTheirWay, _shown;

    public event Action? Click;

    public Transform VfxTargetTransform => _vfxTargetTransform;
    public bool IsRewardCollectingInProgress { get; private set; }
    /// <summary>Whether a flower is flying to the flower box.</summary>
    public bool IsWaitingForReward => _onTheirWay > 0;

    private static CurrencyFarmingEventCheckPoint? Next => CurrencyFarmingEventDataManager.NextCheckpoint;

    public void Init()
    {
        UpdateProgressBar(animated: false).Forget();
        _countdown.Follow(CurrencyFarmingEventDataManager.Timer, _timerText);
        if (Next is { } next)
            _rewardView.SetData(next, animated: false).Forget();
    }

    public void OnClick() => Click.Raise();

    public async Task DoShow(bool withAnimation)
    {
        // A hide may still be running, and it changes the same scale and alpha, so its tween has
        // to go first.
        _scaleTween?.Kill();
        _fadeGroup.SetAlpha(withAnimation ? 0 : 1);
        _container.SetLocalScaleXY(withAnimation ? 0.3f : 1);
        if (withAnimation)
            await (_scaleTween = new Sequence()
                .Append(_fadeGroup.Fade(1, 0.133f, FadeElements.All))
                .Append(_container.DOScaleXY(1.07f, 0.166f).With(Eases.InOutSine))
                .Append(_container.DOScaleXY(0.95f, 0.1f).With(Eases.InOutSine))
                .Append(_container.DOScaleXY(1, 0.1f).With(Eases.InOutSine))
                .BindTo(this)).Ended(Alive);
    }

    public async Task DoHide(bool withAnimation)
    {
        _scaleTween?.Kill();
        if (withAnimation)
        {
            await (_scaleTween = new Sequence()
                .Append(_container.DOScaleXY(0, 0.234f).With(Eases.InOutSine))
                .Join(_fadeGroup.Fade(0, 0.2f, FadeElements.All).With(Eases.InOutSine))
                .BindTo(this)).Ended(Alive);
            return;
        }
        _fadeGroup.SetAlpha(0);
        _container.SetLocalScaleXY(0);
    }

    public void OnApplyAnimationStarted() => _onTheirWay++;

    public async Task OnApplyAnimationCompleted(int value)
    {
        Plant(value);
        // Several landings can wait here and be released together. The first to go on sets the
        // flag before it awaits anything, so the others have to test it again, hence the loop
        // around the wait.
        while (IsRewardCollectingInProgress)
            await Wait.Until(() => !IsRewardCollectingInProgress, Alive);
        // Lowered only after the wait, so that a queued landing still counts for
        // IsWaitingForReward and keeps the entry on the strip.
        _onTheirWay--;
        if (!CurrencyFarmingEventDataManager.IsEventRunning)
            return;
        IsRewardCollectingInProgress = true;
        try
        {
            await UpdateProgressBar(animated: true);
            if (CurrencyFarmingEventDataManager.CanCollectNextCheckpoint)
                await CollectFullBoxes();
        }
        finally
        {
            // Reset on failure too, because later landings would otherwise wait for good.
            IsRewardCollectingInProgress = false;
        }
    }

    /// <summary>Lets a prize fly to where it belongs. The player has it already.</summary>
    public async Task AddRewards(CurrencyFarmingEventCheckPoint checkPoint)
    {
        // A currency prize goes before tokens, and a checkpoint with neither ends at once. If the
        // top bar has no counter for the currency, there is no flight to wait for.
        var from = _rewardView.RewardTransform;
        if (checkPoint.HasCurrencyReward)
        {
            var flight = MainTopBar.Get(checkPoint.CurrencyReward.Currency)?.ApplyWithEffects(from.Position, LayerHelper.Page, PrizeParticles);
            _rewardView.Leave();
            await (flight ?? Task.CompletedTask);
        }
        else if (checkPoint.TokenReward is { TokenAmount: > 0 } tokens)
        {
            var flight = GameService.MainGameContainer.MergeRewardManager.FlyKept(new(tokens.TokenType, tokens.TokenLevel, tokens.LootId), tokens.TokenAmount,
                new(from.Position - new Vector3(0, 0, 3), 0.4f, Scaled: false, from.LocalScale, SortsTaskList: false));
            _rewardView.Leave();
            await flight;
        }
    }

    public void OnReleased()
    {
        _countdown.Leave();
        _rewardView.Dispose();
    }

    protected override void OnDestroy() => OnReleased();

    private void Plant(int value)
    {
        FlyingTextIndicator.Show($"+{value}", _flyingIndicatorPosition.Position, LayerHelper.Page);
        _soil.Play();
        _plantSound.PlaySound();
        // While another landing is being handled, the box may be sliding or bouncing already, so
        // it is left alone.
        if (!IsRewardCollectingInProgress)
            _box.Transform.Change(scale: 1.1f, duration: 0.35f);
    }

    private async Task CollectFullBoxes()
    {
        while (CurrencyFarmingEventDataManager.CanCollectNextCheckpoint)
        {
            // Collected before the animations, because PreviousCheckpoint and Next are read below
            // and must have moved on by then.
            CurrencyFarmingEventDataManager.CollectCurrentCheckPoint();
            _petals.Play();
            _fullSound.PlaySound();
            _box.Transform.Change(scale: 1.15f, duration: 0.4f);
            await _rewardView.HopOut();
            var flight = AddRewards(CurrencyFarmingEventDataManager.PreviousCheckpoint!);
            if (Next is not { } next)
            {
                await flight.WaitAsync(Alive);
                return;
            }
            await Task.WhenAll(flight, BringNextBox()).WaitAsync(Alive);
            _rewardView.SetData(next, animated: true).Forget();
            // This sets _shown back to 0, so that UpdateProgressBar counts up from 0 for the new
            // box. If that box is full as well, the loop runs again.
            Show(0, next.CurrencyAmount);
            _progressBar.SetValue(0, animated: false);
            await _progressText.Transform.Change(scale: PunchScale, duration: PunchTime).Ended(Alive);
            await UpdateProgressBar(animated: true);
        }
    }

    /// <summary>Moves the full box out to the left, and an empty one in from the right.</summary>
    private async Task BringNextBox()
    {
        var box = _box.Transform;
        await new Sequence().Append(box.MoveLocalXTo(-SlideWay, SlideTime).With(Eases.InBack)).Join(_box.DOFade(0, SlideTime).With(Eases.InCubic)).BindTo(box).Ended(Alive);
        // Show(0, ...) picks this same picture later, so it finds no change and does not bounce
        // the box.
        _box.Sprite = _boxes[0];
        box.SetLocalPositionX(SlideWay);
        await new Sequence().Append(box.MoveLocalXTo(0, SlideTime).With(Eases.OutBack)).Join(_box.DOFade(1, SlideTime)).BindTo(box).Ended(Alive);
    }

    /// <summary>
    /// With 3 shown, a target of 10 and 7 flowers, the bar goes to 0.7 and the text runs from 3
    /// over 5 at half time to 7. With 12 flowers both stop at 10.
    /// </summary>
    private async Task UpdateProgressBar(bool animated)
    {
        if (Next is not { } next)
            return;
        var (from, target) = (_shown, next.CurrencyAmount);
        var shown = Math.Min(CurrencyFarmingEventDataManager.CurrentCurrency, target);
        // Flowers count when they take off, so an earlier landing may have shown this one already.
        if (animated && shown == from)
            return;
        Collider!.Enabled = false;
        _progressBar.SetValue(target > 0 ? (float)shown / target : 1, animated);
        if (animated)
        {
            _progressbarTextTween?.Kill();
            _progressbarTextTween = Tween.Progress(share => Show((int)MathF.Round(from + (shown - from) * share), target), _progressBar.Duration).BindTo(this);
            await _progressbarTextTween.Ended(Alive);
        }
        Show(shown, target);
        Collider.Enabled = true;
    }

    /// <summary>
    /// Picks the picture by whole-number division. With 5 pictures and a target of 10, a count of 0
    /// gives picture 0, 3 gives 1 + 9 / 10 = 1, 9 gives 1 + 27 / 10 = 3, and 10 gives the last one,
    /// 4. A target of 0 counts as full, so nothing is divided by it.
    /// </summary>
    private void Show(int count, int target)
    {
        _shown = count;
        _progressText.Value = $"{count}/{target}";
        // The last picture only shows a full box, and the first one an empty box.
        var picture = _boxes[count >= target ? ^1 : count == 0 ? 0 : 1 + count * (_boxes.Count - 2) / target];
        if (_box.Sprite == picture)
            return;
        _box.Sprite = picture;
        _box.Transform.Change(scale: 1.12f, duration: 0.4f);
    }
}
