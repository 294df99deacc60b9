using Lumora.Meta;

namespace Lumora;

/// <summary>Hands over what the player is owed. The debt ends with the claim, so a letter that she has not claimed comes again.</summary>
public abstract class LetterAction : IMainPageOpeningAction
{
    public bool IsActive => Views.Exists<MailPopup>() && IsOwed;
    public abstract bool IsOwed { get; }

    public abstract MailPopup.Data WriteLetter();
    public Task Perform() => PopupAsyncManager.OpenAndWaitClose<MailPopup>(WriteLetter());
}
