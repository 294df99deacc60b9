/*
 * Animates the points and prizes that SpawnThrowEventManager has already booked, so nothing here
 * changes what the player owns. SpawnThrowEventWidget calls Init once after loading the element,
 * then chains the show, progress and hide tweens into one sequence. Another ball kills that
 * sequence and builds a new one on the same element. This works because the count writes its
 * position to SpawnThrowEventWidget.SeenValue as it runs, and the next count starts from there.
 */
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Events;

/// <summary>The visible part of <see cref="SpawnThrowEventWidget"/>, which slides in from the edge of the screen.</summary>
public sealed class SpawnThrowEventWidgetElement : Element, IRecyclable
{
    private const float ShowDuration = 0.3f, FillTime = 0.1f, CountTime = 0.5f, PrizeTime = 0.4f;

    /// <summary>
    /// The height above the board's origin at which the widget stands, in the board's units. There it covers the last orders, but no tokens.
    /// </summary>
    private const float OverBoard = 10;

    /// <summary>
    /// The edge is placed vertically in Init, while the container carries the sideways slide.
    /// </summary>
    [Stored] private Transform _container = null!, _edge = null!;
    /// <summary>
    /// The x position of the counter while it is hidden beyond the edge. When it is shown, its x position is the negative of this value.
    /// </summary>
    [Stored] private float _hiddenPositionX;
    [Stored] private TokenSpriteElement _spriteElement = null!, _rewardIcon = null!;
    [Stored] private Image _progressImage = null!;
    [Stored] private Text _progressText = null!, _points = null!;
    [Stored] private BaseButton _button = null!;
    [Stored] private ParticleSystem _vfxOnComplete = null!;
    [Stored] private SoundClip? _prizeSound;

    public BaseButton Button => _button;

    private static SpawnThrowConfig Config => SpawnThrowEventManager.CurrentConfig!;

    public void Init(SpawnThrowConfig config, GameController board)
    {
        _edge.SetLocalPositionY(board.Transform.ToWorld(new(0, OverBoard, 0)).Y);
        // Starts from the hidden position, so that the first slide covers the whole way.
        _container.SetLocalPositionX(_hiddenPositionX);
        _points.Value = $"+{config.BallPoints}";
        // The element is recycled, so particles from its last use are cleared.
        _vfxOnComplete.Stop(clear: true);
        _spriteElement.LoadIcon(config.TokenToCollect.TokenType, config.TokenToCollect.Level, 0.985f).Forget();
    }

    /// <summary>Slides the counter in from its present position, always at the same speed.</summary>
    public Tween PlayShowAnimation()
    {
        // The share of the way still to go. With a hidden position of 200, the counter at 200
        // gives 1 and takes 0.3 seconds, at 0 it gives 0.5 and takes 0.15, and at -200 it gives 0.
        // The clamp keeps a position outside this range from stretching the time or making it
        // negative.
        var way = (_container.LocalPosition.X + _hiddenPositionX) / (2 * _hiddenPositionX);
        return _container.MoveLocalXTo(-_hiddenPositionX, ShowDuration * way.Clamp01()).With(Eases.OutCubic);
    }

    public Tween PlayHideAnimation() => _container.MoveLocalXTo(_hiddenPositionX, ShowDuration).With(Eases.InCubic);

    /// <summary>
    /// Counts up from the given points to the player's present ones. At each checkpoint on the way, the count stops and shows the prize.
    /// </summary>
    public Tween PlayProgressAnimation(float seenValue)
    {
        // Take checkpoints that need 10 and then 20 points, with 8 points seen and 13 reached. The
        // bar fills from 8/10 to 10/10, pauses for the prize, then counts from 0/20 to 3/20.
        var (score, won) = (SpawnThrowEventManager.CurrentProgress, SpawnThrowEventManager.GetStepsSince((int)seenValue));
        var step = won.Count > 0 ? won[0] : SpawnThrowEventManager.CurrentCheckpoint;
        var (from, target) = Config.GetPointsBounds(step);
        var start = seenValue - from;
        // Runs at once while the sequence is being built, so the counter already slides in with
        // the old points and the right prize.
        UpdateProgress(start, target);
        ShowPrize(step, animated: false).Forget();

        var counting = new Sequence();
        foreach (var id in won)
        {
            (from, target) = Config.GetPointsBounds(id);
            counting.Append(Count(from, start, target, target, FillTime)).Call(() => OnStepComplete(id)).Interval(PrizeTime);
            // A further checkpoint counts from its own start, so its bar begins empty.
            start = 0;
        }
        // Once the maximum is reached, the loop has already counted the last checkpoint, and
        // counting it here would show it twice.
        if (!SpawnThrowEventManager.MaxValueReached)
        {
            (from, target) = Config.GetPointsBounds(SpawnThrowEventManager.CurrentCheckpoint);
            // Nothing is left to count when the points end exactly on a checkpoint.
            if (score - from > start)
                counting.Append(Count(from, start, score - from, target, CountTime));
        }
        return counting;
    }

    protected override void OnWake() => _button.Click += OnButtonClick;

    private static void OnButtonClick()
    {
        // The counter may still be on screen after the event has ended.
        if (SpawnThrowEventManager.IsRunning)
            PopupManager.Open<SpawnThrowEventPopup>(new SpawnThrowEventPopupViewParam { State = SpawnThrowEventPopupState.InProgress }, closeLast: false);
    }

    /// <summary>
    /// Takes the bounds by value, because PlayProgressAnimation reassigns its own variables before
    /// the tween runs. With from 10, start 0 and end 3, a share of 0.5 sets SeenValue to 11.5 and
    /// shows 1 point.
    /// </summary>
    private Tween Count(int from, float start, float end, int target, float duration) => Tween.Progress(share =>
    {
        var value = start + (end - start) * share;
        SpawnThrowEventWidget.SeenValue = from + value;
        UpdateProgress(value, target);
    }, duration);

    private void UpdateProgress(float value, int totalValue)
    {
        // A target of zero counts as full, which also avoids dividing by it.
        _progressImage.FillAmount = totalValue > 0 ? value / totalValue : 1;
        _progressText.Value = $"{(int)value}/{totalValue}";
    }

    private void OnStepComplete(string id)
    {
        _vfxOnComplete.Play();
        _prizeSound.PlaySound();
        // An unchanged id means that no checkpoint follows. The bar then stays full and no next
        // prize is shown.
        var next = Config.GetNextCheckpoint(id);
        if (next != id)
            UpdateProgress(0, Config.GetTargetProgress(next));
        if (Config.GetReward(id) is { } prize)
            FlyPrize(prize, next == id ? null : next).Forget();
    }

    private async Task FlyPrize(CollectionReward prize, string? next)
    {
        // Both are taken before the first wait, because the element may be released and reused
        // while this method is still running.
        var (inUse, from) = (Alive, _rewardIcon.Transform.Position);
        _rewardIcon.HideIcon();
        if (prize.IsToken)
        {
            GameService.MainGameContainer.MergeRewardManager.FlyKept(new(prize.TokenReward.Type, prize.TokenReward.Level), prize.TokenRewardAmount,
                new(from, 0.4f, Scaled: true, new(0.85f, 0.85f, 0), SortsTaskList: false)).Forget();
            LetRise(prize, from, inUse).Forget();
        }
        else
            MainTopBar.Get(prize.Currency)?.ApplyWithEffects(from, LayerHelper.Page, Math.Min(prize.CurrencyAmount, 7)).Forget();
        // Tied to this use of the element, like the rising reward above.
        await Wait.Seconds(0.1, inUse);
        if (next != null)
            await ShowPrize(next, animated: true);
    }

    private static async Task LetRise(CollectionReward prize, Vector3 place, CancellationToken inUse)
    {
        var reward = await AddressableRecycler.Get<FloatingReward>(FloatingReward.Key);
        if (reward == null || inUse.IsCancellationRequested)
        {
            // The load may finish after the counter has left, and the reward is then handed back
            // unplayed.
            AddressableRecycler.Release(reward);
            return;
        }
        reward.Parent = null;
        reward.Object.SetLayer(LayerHelper.Page, withChildren: true);
        reward.Position = place with { Z = place.Z - 5 };
        await reward.Play(prize.TokenReward, prize.TokenRewardAmount, new(0, 0, 1), sizeModifier: 1);
    }

    private async Task ShowPrize(string step, bool animated)
    {
        if (Config.GetReward(step) is not { } prize)
            return;
        await prize.ShowIn(_rewardIcon);
        if (!animated)
            return;
        // Shrunk only after the icon has loaded, so that the new prize is the one that grows.
        _rewardIcon.Transform.SetLocalScaleXY(0);
        _rewardIcon.Transform.DOScaleXY(1, 0.3f).With(Eases.OutBack).BindTo(this);
    }
}
