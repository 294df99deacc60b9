using Lumora.Tutorials;

namespace Lumora;

public static class OpeningActionsWalk
{
    /// <summary>One after another. The token ends the walk between two actions only: one that has begun holds input or saves, and must finish.</summary>
    /// <returns>Whether it has come to its end.</returns>
    public static async Task<bool> Walk(this IEnumerable<IMainPageOpeningAction> actions, CancellationToken whileOpen)
    {
        foreach (var action in actions)
        {
            if (whileOpen.IsCancellationRequested)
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
