namespace Lumora;

/// <summary>A button that confirms something, such as the collection of a finished order. While it is shown, check mark and label alternate every few
/// seconds. It counts as shown at first, so it must be hidden once before it is first shown.</summary>
public class GreenCheckButton : Component
{
    [Stored] private BaseUiButton _button = null!;
    /// <summary>The animation of the whole button.</summary>
    [Stored] private BaseUiAnimation? _animation;
    [Stored] private BaseUiAnimation _labelAnimation = null!;
    [Stored] private BaseUiAnimation _checkAnimation = null!;
    [Stored] private PunchScaleContainer _punch = null!;

    private Routine? _delayCall;
    /// <summary>The <see cref="Component.Alive"/> token from when the button was last shown. Once it is cancelled, check mark and label no longer
    /// alternate.</summary>
    private CancellationToken _turns;

    public event Action? Click;

    /// <summary>Cancels the change between check mark and label that is under way.</summary>
    public CancellationTokenSource? CancellationSource { get; set; }
    public bool IsShowed { get; set => (field, _turns) = (value, Alive); } = true;

    public PunchScaleContainer Punch => _punch;
    public BaseUiButton Button => _button;
    public BaseUiAnimation CheckAnimation => _checkAnimation;
    public BaseUiAnimation LabelAnimation => _labelAnimation;

    public virtual void OnClick() => Click.Raise();

    public virtual void Hide()
    {
        if (!IsShowed)
            return;
        IsShowed = false;
        StopLoop(true);
        _button.SetVisible(false);
        _animation!.Hide();
        _labelAnimation.Hide();
        _checkAnimation.Hide();
        SetTouchable(false);
    }

    public virtual void Show()
    {
        if (IsShowed && !HaveTurnsEnded)
            return;
        IsShowed = true;
        StopLoop(true);
        _button.SetVisible(true);
        _animation!.Show();
        _labelAnimation.Hide();
        _checkAnimation.Show();
        SetTouchable(true);
        BeginLoop();
    }

    /// <param name="enableCollider">Whether to make the button touchable. Otherwise that stays as it is.</param>
    public virtual async Task DoShow(bool enableCollider)
    {
        if (IsShowed && !HaveTurnsEnded)
            return;
        IsShowed = true;
        StopLoop(true);
        _button.SetVisible(true);
        _labelAnimation.Hide();
        await Task.WhenAll(_animation!.DoShow(0), _checkAnimation.DoShow(0));

        // The button may have been hidden again meanwhile.
        if (IsShowed && IsInUse)
            BeAtHand(enableCollider);
    }

    public virtual void DoPunch() => _punch.DoPunch().Forget();
    public virtual void StopPunch() => _punch.StopPunch(true);

    public virtual async Task DoHide()
    {
        if (!IsShowed)
            return;
        IsShowed = false;
        SetTouchable(false);
        StopLoop(true);
        StopPunch();
        await Task.WhenAll(_animation!.DoHide(0), _labelAnimation.DoHide(0), _checkAnimation.DoHide(0));
        if (!IsShowed && IsInUse)
            _button.SetVisible(false);
    }

    /// <summary>Shows the label instead of the check mark after the delay, and then lets them alternate.</summary>
    public void Loop(float delay) => Next(delay, ShowLabel);

    /// <param name="cancel">Whether to cancel the change that is under way as well.</param>
    public void StopLoop(bool cancel)
    {
        DelayedCall.Stop(_delayCall);
        if (cancel)
            CancellationSource?.Cancel();
    }

    /// <summary>Whether the object has not been released. Animations also complete when their card is removed.</summary>
    private protected bool IsInUse => !Alive.IsCancellationRequested;

    /// <summary>Whether the page closed while the button was shown, so that check mark and label must start to alternate again.</summary>
    private protected bool HaveTurnsEnded => _turns.IsCancellationRequested;

    protected override void OnWake() => _button.Click += OnClick;
    protected override void OnDestroy() => StopLoop(true);

    private protected void SetTouchable(bool isTouchable) => _button.Collider!.Enabled = isTouchable;

    private protected void BeginLoop()
    {
        CancellationSource = new();
        Loop(1);
    }

    private protected void BeAtHand(bool enableCollider)
    {
        if (enableCollider)
            SetTouchable(true);
        BeginLoop();
    }

    private void Next(float delay, Func<CancellationToken, Task> turn)
    {
        DelayedCall.Stop(_delayCall);
        _delayCall = DelayedCall.Run(this, delay, () => turn(CancellationSource?.Token ?? default).Forget());
    }

    private async Task ShowLabel(CancellationToken token)
    {
        DoPunch();
        await _checkAnimation.DoHide(0).WaitAsync(token);
        await _labelAnimation.DoShow(0).WaitAsync(token);
        Next(2, ShowCheck);
    }

    private async Task ShowCheck(CancellationToken token)
    {
        DoPunch();
        await _labelAnimation.DoHide(0).WaitAsync(token);
        await _checkAnimation.DoShow(0).WaitAsync(token);
        Loop(2);
    }
}
