namespace Lumora;

/// <summary>
/// Confirms something, such as collecting a finished order. While it is shown, check mark and label take turns every
/// few seconds. It counts as shown from the start: hide it once before its first show.
/// </summary>
public class GreenCheckButton : Component
{
    [Stored] private BaseUiButton _button = null!;
    /// <summary>Of the whole button.</summary>
    [Stored] private BaseUiAnimation? _animation;
    [Stored] private BaseUiAnimation _labelAnimation = null!;
    [Stored] private BaseUiAnimation _checkAnimation = null!;
    [Stored] private PunchScaleContainer _punch = null!;

    private Routine? _delayCall;
    /// <summary>The use of the button in which the turns began.</summary>
    private CancellationToken _turns;

    public event Action? Click;

    /// <summary>Of the turns. Cancelling it ends the one under way.</summary>
    public CancellationTokenSource? CancellationSource { get; set; }
    public bool IsShowed { get; set; } = true;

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

    /// <param name="enableCollider">Otherwise it answers to touch as much or as little as before.</param>
    public virtual async Task DoShow(bool enableCollider)
    {
        if (IsShowed && !HaveTurnsEnded)
            return;
        IsShowed = true;
        StopLoop(true);
        _button.SetVisible(true);
        _labelAnimation.Hide();
        await Task.WhenAll(_animation!.DoShow(0), _checkAnimation.DoShow(0));

        // Hidden again meanwhile, it stays so.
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

    /// <summary>The check mark gives way to the label after the delay, and so on.</summary>
    public void Loop(float delay) => Next(delay, ShowLabel);

    /// <param name="cancel">Also ends the turn under way.</param>
    public void StopLoop(bool cancel)
    {
        DelayedCall.Stop(_delayCall);
        if (cancel)
            CancellationSource?.Cancel();
    }

    /// <summary>Animations are also done when their card goes away.</summary>
    private protected bool IsInUse => !Alive.IsCancellationRequested;

    /// <summary>The page closed while the button was shown, and has opened again.</summary>
    private protected bool HaveTurnsEnded => _turns.IsCancellationRequested;

    protected override void OnWake() => _button.Click += OnClick;
    protected override void OnDestroy() => StopLoop(true);

    private protected void SetTouchable(bool isTouchable) => _button.Collider!.Enabled = isTouchable;

    private protected void BeginLoop()
    {
        CancellationSource = new();
        _turns = Alive;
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
