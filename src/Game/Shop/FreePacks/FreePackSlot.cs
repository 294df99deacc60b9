/*
 * Swaps a button and a countdown according to the events of a free pack's controller. The
 * controller's static events carry a product id, and the slot reacts only to its own. Every change
 * of state goes through Switch, which hides one side, swaps the objects and shows the other.
 * Derived classes set the controller and override the hooks for look and effects. A newer switch
 * overtakes one that is still animating, so the last request decides what is seen.
 */
namespace Lumora.Shop;

/// <summary>The button of a free pack. A countdown takes its place while the pack cannot be taken.</summary>
public class FreePackSlot : Element
{
    private const float IconGap = 0.2f;

    [Stored] private BaseButton _button = null!;
    [Stored] private FadeGroupAnimation _timerAnimation = null!, _buttonAnimation = null!;
    [Stored] private SceneObject _timerContainer = null!;
    [Stored] private Text _timerText = null!;
    /// <summary>The icon beside the countdown. Its origin is at its right edge.</summary>
    [Stored] private Transform _timerIcon = null!;

    /// <summary>
    /// The number of the latest switch. An older one finds a different number after its wait and
    /// gives up.
    /// </summary>
    private int _turn;

    public FreePackController? FreePackController { get; protected set; }
    public IRewardSlotsParams? Product => FreePackController?.Product;
    public BaseButton Button => _button;
    public virtual bool IsAd => false;

    /// <summary>
    /// Set when a switch begins, not when it ends, so ticks already reach the countdown during the
    /// animation.
    /// </summary>
    protected bool ShowsTimer { get; private set; }

    public virtual Task SetCommonState(bool withAnimation) => Switch(showTimer: false, withAnimation);

    public Task SetCoolDownState(bool withAnimation)
    {
        // The text is written before the countdown appears; otherwise an old time would stand
        // there until the next tick.
        if (FreePackController is { } controller)
            ShowTime(controller.TimeLeft);
        return Switch(showTimer: true, withAnimation);
    }

    /// <param name="withAnimation">Whether particles that are in the air finish their way.</param>
    public virtual void StopVfx(bool withAnimation) { }

    protected virtual void SetInfoView() { }
    protected virtual void PlayVFX() { }

    /// <summary>Shows the controller's present state without an animation.</summary>
    protected void ShowState()
    {
        SetInfoView();
        (FreePackController!.IsOnCooldown ? SetCoolDownState(false) : SetCommonState(false)).Forget();
    }

    // The slot listens only while it can be seen, because a change of state blocks input.
    protected override void OnEnable()
    {
        FreePackController.TimerStarted += OnTimerStarted;
        FreePackController.TimerElapsed += OnTimerElapsed;
        FreePackController.ResetTimerTick += OnTick;
        // The handlers are attached even without a controller, so one that is set later is heard
        // at once.
        if (FreePackController is not { } controller)
            return;
        // Events raised while the slot was disabled were missed, so the state is read anew. If the
        // pack is open and the button already stands there, refreshing its look is enough.
        if (controller.IsOnCooldown || ShowsTimer)
            ShowState();
        else
            SetInfoView();
    }

    protected override void OnDisable()
    {
        // The events are static: a handler left here would keep the slot in memory and call it
        // while it is hidden.
        FreePackController.TimerStarted -= OnTimerStarted;
        FreePackController.TimerElapsed -= OnTimerElapsed;
        FreePackController.ResetTimerTick -= OnTick;
    }

    private void OnTimerStarted(string id)
    {
        if (id == Product?.Id)
            SetCoolDownState(true).Forget();
    }

    private void OnTimerElapsed(string id)
    {
        if (id == Product?.Id)
            SetCommonState(true).Forget();
    }

    private void OnTick(string id, TimeSpan left)
    {
        if (ShowsTimer && id == Product?.Id)
            ShowTime(left);
    }

    private void ShowTime(TimeSpan left)
    {
        _timerText.Value = left.ToTimerText();
        // Counts from the middle of the text: at x 0 with a width of 2, the icon's right edge
        // lands at -1.2.
        _timerIcon.SetLocalPositionX(_timerText.Transform.LocalPosition.X - _timerText.TextSize.X / 2 - IconGap);
    }

    private async Task Switch(bool showTimer, bool withAnimation)
    {
        var (turn, use) = (++_turn, Alive);
        var (coming, going) = showTimer ? (_timerAnimation, _buttonAnimation) : (_buttonAnimation, _timerAnimation);
        ShowsTimer = showTimer;
        if (withAnimation)
        {
            using var input = new BlockerScope(LayerHelper.MessageBox, true);
            await going.DoHide(0);
            if (IsOvertaken())
                return;
            // The look changes while the old side is hidden, so the player does not see the button
            // change colour. Without an animation, ShowState has done this beforehand.
            SetInfoView();
            Swap();
            await coming.DoShow(0);
            if (IsOvertaken())
                return;
        }
        else
        {
            going.Hide();
            Swap();
            coming.Show();
        }

        // An overtaken switch has returned before this point, so it cannot start or stop effects
        // against the newer state.
        if (showTimer)
            StopVfx(withAnimation);
        else
            PlayVFX();

        // Also true when the slot's lifetime token was cancelled during a wait, after which its
        // objects must not be touched.
        bool IsOvertaken() => turn != _turn || use.IsCancellationRequested;

        void Swap()
        {
            _timerContainer.SetActive(showTimer);
            _button.SetVisible(!showTimer);
        }
    }
}
