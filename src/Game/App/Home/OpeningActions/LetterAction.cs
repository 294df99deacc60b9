using Lumora.Meta;

namespace Lumora;

/// <summary>Hands over by letter what the player is owed. The debt ends with the claim, so an unclaimed letter comes again.</summary>
public abstract class LetterAction : IMainPageOpeningAction
{
    public abstract bool IsActive { get; }

    public abstract MailPopup.Data WriteLetter();
    public Task Perform() => PopupAsyncManager.OpenAndWaitClose<MailPopup>(WriteLetter());
}
