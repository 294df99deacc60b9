/*
 * Turns a tap on either button, or the back key, into one call of Accept or Decline, which
 * subclasses supply. Each path goes through Answer, which runs the choice and then closes the
 * popup. Every opening resets the answer and hides the buttons before they animate in.
 */
namespace Lumora;

/// <summary>An offer that the player accepts or declines. Only the first answer counts, and the popup closes when that has been carried
/// out.</summary>
public abstract class GetOrNoPopup<T> : Popup<T> where T : ViewParam, new()
{
    [Stored] private GetOrNoButtonsElement _getOrNoButtons = null!;

    public GetOrNoButtonsElement GetOrNoButtonsElement => _getOrNoButtons;

    protected bool IsAnswered { get; private set; }

    public sealed override void BackPressed() => Answer(Decline).Forget();

    protected override void OnCreate()
    {
        base.OnCreate();
        _getOrNoButtons.Confirm += () => Answer(Accept).Forget();
        _getOrNoButtons.Deny += BackPressed;
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        IsAnswered = false;
        _getOrNoButtons.Hide();
    }

    protected override Task DoShow() => Task.WhenAll(base.DoShow(), _getOrNoButtons.DoShow(0));

    protected override Task DoHide() => Task.WhenAll(base.DoHide(), _getOrNoButtons.DoHide(0));

    protected abstract Task Accept();
    protected abstract Task Decline();

    protected async Task Answer(Func<Task> choice)
    {
        // Taps during the opening or closing animation are dropped and do not use up the answer.
        if (IsAnswered || ViewState != ViewState.Opened)
            return;
        // Set before the wait, so that a second tap cannot start another choice meanwhile.
        IsAnswered = true;
        _getOrNoButtons.Pause();
        await choice().WaitAsync(Alive);
        Close();
    }
}
