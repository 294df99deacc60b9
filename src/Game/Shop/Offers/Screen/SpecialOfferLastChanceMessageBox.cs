namespace Lumora.Shop;

/// <summary>Asks once more before the player leaves an offer for good.</summary>
public sealed class SpecialOfferLastChanceMessageBox : MessageBox
{
    [Stored] private BaseButton _buttonYes = null!, _buttonNo = null!;

    protected override bool BlurPopup => true;
    protected override bool BlurOutlastsBox => true;

    /// <summary>Returns whether the player leaves the offer. True if the box cannot be shown, or the offer could never be left.</summary>
    public static Task<bool> OpenForResultAsync()
    {
        var (answer, question) = (new TaskCompletionSource<bool>(), new Question());
        question.Closed = () => answer.TrySetResult(question.Result);
        question.Rejected = question.Dropped = () => answer.TrySetResult(true);
        Open<SpecialOfferLastChanceMessageBox>(question);
        return answer.Task;
    }

    public void CloseWithResult(bool result)
    {
        if (ViewState != ViewState.Opened)
            return;
        (Param as Question)?.Result = result;
        Close();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _buttonYes.Click += () => CloseWithResult(true);
        _buttonNo.Click += () => CloseWithResult(false);
    }

    protected override Task DoShow() => Task.WhenAll(base.DoShow(), Fade.Hide(0.5f));

    private sealed class Question : ViewParam
    {
        public bool Result { get; set; }
    }
}
