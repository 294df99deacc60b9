using Lumora.Tutorials;

namespace Lumora;

public static class OpeningActionsWalk
{
    /// <summary>Performs the main page's opening actions that are due, one after another. If the token is cancelled or another page is on its way,
    /// the running action still finishes, because it may hold back input or saves, and no further one begins.</summary>
    /// <returns>Whether the walk has reached the end of the list.</returns>
    public static async Task<bool> Walk(this IEnumerable<IMainPageOpeningAction> actions, CancellationToken whileOpen)
    {
        foreach (var action in actions)
        {
            if (whileOpen.IsCancellationRequested || BasePage.OpenInProgress)
                return false;
            if (!action.IsActive)
                continue;
            if (TutorialController.IsRunning && !action.RunInTutorial)
                return false;
            await action.Perform();
            if (action.PreventOther)
                return false;
        }
        return true;
    }
}
