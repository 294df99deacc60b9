namespace Lumora;

/// <summary>The green button of an order card, which shines as it punches. If a click hides it, its collider stays enabled, and the owner of the card
/// hides or removes it.</summary>
public sealed class TaskListElementGreenButton : GreenCheckButton
{
    private const float Small = 0.5f;

    /// <summary>The parts of the button that fade together. Label and check mark fade by themselves.</summary>
    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private ShinyImageAnimation _shinyImageAnimation = null!;
    [Stored] private bool _isHidingOnClick = true;

    private Tween? _scaling;

    public float ClickAnimDuration => 1;

    private Transform Label => LabelAnimation.Transform;
    private Transform Check => CheckAnimation.Transform;

    public override void Show()
    {
        Settle(1);
        _fadeGroup.SetAlpha(1);
        Button.SetVisible(true);
        IsShowed = true;
        LabelAnimation.Hide();
        CheckAnimation.Show();
        SetTouchable(true);
        BeginLoop();
    }

    public override void Hide()
    {
        IsShowed = false;
        Settle(Small);
        _fadeGroup.SetAlpha(0);
        Button.SetVisible(false);
        LabelAnimation.Hide();
        CheckAnimation.Hide();
        SetTouchable(false);
    }

    public override async Task DoShow(bool enableCollider)
    {
        if (IsShowed && !HaveTurnsEnded)
            return;
        Button.SetVisible(true);
        IsShowed = true;
        Settle(Small);
        _fadeGroup.Fade(1, 0.1f, FadeElements.All);
        CheckAnimation.Hide();
        LabelAnimation.DoShow(0).Forget();
        _scaling = new Sequence().Append(Transform.DOScaleXY(1.08f, 0.17f)).Append(Transform.DOScaleXY(1, 0.133f));
        // If the animation is stopped, the caller that did so decides what the button does.
        if (await _scaling.EndWith(Transform).Ended(default))
            BeAtHand(enableCollider);
    }

    public override async Task DoHide()
    {
        // The flag changes at once, so that the button can be shown again while it hides.
        IsShowed = false;
        SetTouchable(false);
        StopLoop(true);
        StopPunch();
        _scaling?.Kill();
        await Task.WhenAll(LabelAnimation.DoHide(0), CheckAnimation.DoHide(0), _fadeGroup.Fade(0, 0.1f, FadeElements.All).Ended(default));
        if (!IsShowed && IsInUse)
            Button.SetVisible(false);
    }

    public override void DoPunch()
    {
        base.DoPunch();
        _shinyImageAnimation.Reset();
        _shinyImageAnimation.DoShine().Forget();
    }

    public override void StopPunch()
    {
        base.StopPunch();
        _shinyImageAnimation.StopShine();
    }

    public override void OnClick()
    {
        // The button may still be appearing.
        _scaling?.Kill();
        Transform.SetLocalScaleXY(1);
        base.OnClick();
        StopLoop(true);
        CalmParts();
        if (_isHidingOnClick)
        {
            LabelAnimation.Show();
            CheckAnimation.Hide();
        }
        PunchPart(Label);
        PunchPart(Check).OnCompleted(EndClick);
    }

    private Tween PunchPart(Transform part) => part.PunchScale(new(0.2f), ClickAnimDuration, vibrato: 1).With(Eases.InOutSine);

    private void EndClick()
    {
        // The owner may have hidden the button meanwhile.
        if (!IsShowed)
            return;
        if (!_isHidingOnClick)
        {
            BeginLoop();
            return;
        }
        IsShowed = false;
        _scaling = Transform.DOScaleXY(Small, 0.1f);
        foreach (var group in new[] { _fadeGroup, Label.Object.Get<FadeGroup>()!, Check.Object.Get<FadeGroup>()! })
            group.Fade(0, 0.1f, FadeElements.All);
    }

    /// <summary>Stops all animations and sets the button's scale.</summary>
    private void Settle(float scale)
    {
        StopLoop(true);
        _scaling?.Kill();
        CalmParts();
        Transform.SetLocalScaleXY(scale);
    }

    // A punch that is stopped halfway leaves the part at a wrong scale.
    private void CalmParts()
    {
        foreach (var part in new[] { Label, Check })
        {
            part.KillTweens();
            part.LocalScale = Vector3.One;
        }
    }
}
