namespace Lumora.Tutorials;

/// <summary>She says under which name she stands on a table. The box stays until it has one.</summary>
public abstract class NameStep(TutorialId lesson) : TutorialStep(lesson)
{
    private bool _isLit;

    /// <summary>Without its table there is nothing to be named for.</summary>
    protected abstract bool IsDue { get; }

    public override void Prepare()
    {
        if (!IsDue)
        {
            OnCompleted();
            return;
        }
        WhileRunning.Register(PutOut);
        BaseMessageBox.Open<ChangeNameMessageBox>(new()
        {
            Opened = ShowBox,
            Close = PutOut,
            Closed = () => End(isNamed: true),
            Rejected = () => End(isNamed: false),
            Dropped = () => End(isNamed: false),
        });
    }

    protected abstract void OnNamed();

    private void ShowBox()
    {
        if (WhileRunning.IsCancellationRequested)
            return;
        OnStarted();
        var box = BaseMessageBox.Get<ChangeNameMessageBox>()!;
        _isLit = true;
        TutorialHighLight.Highlight(box.InputField, box.OkButton);
        TutorialHand.DoPointTo(box.OkButton).Forget();
    }

    private void PutOut()
    {
        if (!_isLit)
            return;
        _isLit = false;
        var box = BaseMessageBox.Get<ChangeNameMessageBox>()!;
        TutorialHighLight.Unhighlight(box.InputField);
        TutorialHighLight.Unhighlight(box.OkButton);
        TutorialHand.DoHide().Forget();
    }

    private void End(bool isNamed)
    {
        if (WhileRunning.IsCancellationRequested)
            return;
        if (isNamed)
            OnNamed();
        OnCompleted();
    }
}
