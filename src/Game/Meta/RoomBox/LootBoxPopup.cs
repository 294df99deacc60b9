/*
 * Flies a room's box in, lets it bounce until it is tapped, then opens it and lays out its items.
 * OnOpenStart fills the list of item views, DoShow runs the flight, and OnOpenComplete starts
 * BounceAfterLanding, which waits for the flight clip before it allows a tap. The field _nextTap
 * carries the state: it holds first the opening, then Close, and is null in between. Closing stops
 * the bounce and the glows, and the item views return to the pool at the end.
 */
using Lumora.Localization;
using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>The box for a completed room. It opens at the first tap and goes at the next. The room page has paid what is in it.</summary>
public sealed class LootBoxPopup : Popup<LootBoxPopup.LootBoxPopupParam>
{
    private const string FlightAnimationName = "RoomBoxGet", SmallBoxIdleAnimationName = "RoomBoxIdle", BounceAnimationName = "RoomBoxGetAction",
        OpenAnimationName = "RoomBoxOpenAction", OpenIdleAnimationName = "RoomBoxOpenIdle";
    private const int Columns = 4;
    private const float Spacing = 3.5f, BounceInterval = 3;

    private static readonly Vector3 Middle = new(0, 0, 0.4f);

    public sealed class LootBoxPopupParam : ViewParam
    {
        public List<RoomBoxDrop> Drop { get; init; } = [];
        /// <summary>The place in the world of the box's picture on the room page, from which the box flies in.</summary>
        public Vector3 RewardBoxStartPosition { get; init; }
    }

    [Stored] private BaseUiAnimation _animationLabelReward = null!, _animationLabelBottom = null!;
    [Stored] private Text _labelBottom = null!;
    [Stored] private Transform _containerItems = null!;
    [Stored] private BaseButton _buttonTap = null!;
    [Stored] private SkeletonAnimation _rewardAnimation = null!;
    [Stored] private Ease _flightEase = Eases.InOutSine;
    [Stored] private ParticleSystem _openGlowIn = null!, _openGlowOut = null!, _idleGlow = null!;

    private readonly List<RewardBoxRewardView> _rewardElements = [];
    private Tween? _idleAnimation;
    private Action? _nextTap;

    public BaseButton ButtonTap => _buttonTap;
    /// <summary>Whether the next tap does something. It does not while the box flies or opens.</summary>
    public bool WaitsForTap => _nextTap is not null;
    public Vector3 RewardStartPosition => ViewParam.RewardBoxStartPosition + new Vector3(0.305f, -0.15f, 0);

    /// <summary>The place of an item, in rows of four from the top, the last one centred. The ends of a row hang lower and form an arch.</summary>
    public Vector3 GetItemPosition(int i)
    {
        // Needs the complete list, because the count decides the rows. With six items, item 1 is
        // in the upper row of four at x = (1 - 1.5) * 3.5 = -1.75 and y = 3.5 + 1.3 = 4.8. Item 5
        // is the second of two in the lower row, at x = 0.5 * 3.5 = 1.75 and y = 0.3, since it
        // ends its row.
        var count = _rewardElements.Count;
        var (row, column) = Math.DivRem(i, Columns);
        var (rowsBelow, inRow) = ((count - 1) / Columns - row, Math.Min(Columns, count - row * Columns));
        var isEnd = column == 0 || column == inRow - 1;
        return new((column - (inRow - 1) / 2f) * Spacing, rowsBelow * Spacing + (isEnd ? 0.3f : 1.3f), 0);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _buttonTap.Click += OnTap;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _rewardAnimation.SetAlpha(1);
        _rewardAnimation.ClearState();
        Play(SmallBoxIdleAnimationName);
        // A step of zero time applies the clip's first pose at once, in place of the one left from
        // an earlier opening.
        _rewardAnimation.Update(0);
        _labelBottom.Value = Texts.Common.TapToOpen;
        _animationLabelReward.Show();
        _animationLabelBottom.Show();
        foreach (var drop in ViewParam.Drop)
        {
            var view = UIPool.Get<RewardBoxRewardView>(RewardBoxRewardView.Key)!;
            view.Object.SetupToParent(_containerItems.Object);
            view.Init(new(drop.Type, drop.Level), drop.Amount);
            // The order of this list is the order of the places, and OpenBox takes the index from
            // it.
            _rewardElements.Add(view);
        }
    }

    protected override async Task DoShow()
    {
        Sounds.UI.gift_box_appear.PlaySound();
        PopupAnimation!.Hide();
        var box = _rewardAnimation.Transform;
        // Only x and y come from the room page; the box keeps its own depth.
        box.Position = RewardStartPosition with { Z = box.Position.Z };
        await Wait.Seconds(0.1, Alive);

        Play(FlightAnimationName);
        // The sequence is not awaited. The box lands after 0.2 + 1.25 = 1.45 seconds and the glow
        // starts at 1.83, while the rest of the popup begins to show after 1 second, with the box
        // still in flight.
        new Sequence()
            .Interval(0.2)
            .Append(box.MoveLocalTo(Middle, 1.25f).With(_flightEase).OnStart(static () => Sounds.UI.prize_fly.PlaySound()))
            .Interval(0.38)
            .OnCompleted(() => _idleGlow.Play())
            .BindTo(this);
        await Wait.Seconds(1, Alive);
        await base.DoShow();
    }

    protected override void OnOpenComplete() => BounceAfterLanding().Forget();

    protected override void OnCloseStart()
    {
        _nextTap = null;
        // Each bounce plans the next one, so without this the chain would go on during the
        // closing.
        _idleAnimation?.Kill();
    }

    protected override Task DoHide()
    {
        _rewardAnimation.DOFade(0, 0.2f);
        foreach (var glow in (ReadOnlySpan<ParticleSystem>)[_idleGlow, _openGlowIn, _openGlowOut])
            glow.Stop(clear: true);
        TooltipManager.DoHide();
        return base.DoHide();
    }

    protected override void OnCloseComplete()
    {
        _nextTap = null;
        _rewardElements.ForEach(UIPool.Release);
        _rewardElements.Clear();
    }

    private void Play(string clip) => _rewardAnimation.SetAnimation(0, clip, loop: false);

    private void OnTap()
    {
        // The action is taken out before it runs, so a second quick tap finds null and cannot open
        // the box twice. The action's own code sets the next one when it is ready.
        var action = _nextTap;
        _nextTap = null;
        action?.Invoke();
    }

    private async Task BounceAfterLanding()
    {
        // The wait ends when the clip on the track is complete, and also when the track has no
        // clip.
        await Wait.Until(() => _rewardAnimation.State.GetCurrent(0) is not { IsComplete: false }, Alive);
        Bounce();
        _nextTap = () => OpenBox().Forget();

        void Bounce()
        {
            Sounds.UI.prize_jump.PlaySound();
            Play(BounceAnimationName);
            // The interval counts from the start of a bounce, and its end calls Bounce again until
            // the tween is killed.
            _idleAnimation = new Sequence().Interval(BounceInterval).OnCompleted(Bounce).BindTo(this);
        }
    }

    private async Task OpenBox()
    {
        // Read once, so that all the waits below hang on the same token.
        var alive = Alive;
        _idleAnimation?.Kill();
        _idleGlow.Stop(clear: true);
        _openGlowIn.Play();
        _openGlowOut.Play();
        Sounds.UI.prize_box_open.PlaySound();
        Play(OpenAnimationName);
        await Task.WhenAll(_animationLabelReward.DoHide(0), _animationLabelBottom.DoHide(0)).WaitAsync(alive);
        // Goes on only when all items have appeared. The second argument grows by 0.1 an item:
        // 0.85, 0.95, 1.05 and so on.
        await Task.WhenAll(_rewardElements.Select((view, i) => view.Appear(GetItemPosition(i), 0.85f + 0.1f * i))).WaitAsync(alive);
        // An empty box has nothing to show, but its lid must still come off.
        await Wait.Until(() => _rewardAnimation.State.GetCurrent(0) is not { IsComplete: false }, alive);

        Play(OpenIdleAnimationName);
        _labelBottom.Value = Texts.Common.TapToClaim;
        _animationLabelBottom.DoShow(0).Forget();
        // Set last, so that no tap can close the popup while the box is still opening.
        _nextTap = Close;
    }
}
