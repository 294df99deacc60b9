namespace Lumora.Tutorials;

/// <summary>A step that asks for the player's name for a table. The message box stays until a name is given.</summary>
public abstract class NameStep(TutorialId lesson) : TutorialStep(lesson)
{
    private bool _isLit;

    /// <summary>Whether the table for which the step asks for a name still exists. Otherwise the step is skipped.</summary>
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
