using Lumora.Tutorials;

namespace Lumora;

public static class OpeningActionsWalk
{
    private const int EnoughShown = 2;

    /// <summary>One after another. The token ends the walk between two actions only: one that has begun holds input or saves, and must finish.</summary>
    public static async Task Walk(this IEnumerable<IMainPageOpeningAction> actions, CancellationToken whileOpen)
    {
        var shown = 0;
        foreach (var action in actions)
        {
            if (whileOpen.IsCancellationRequested)
                return;
            if (!action.IsActive || (action.CanWait && shown >= EnoughShown))
                continue;
            if (TutorialController.IsRunning && !action.RunInTutorial)
                return;
            var performance = action.Perform();
            if (!performance.IsCompleted)
                shown++;
            await performance;
            if (action.PreventOther)
                return;
        }
    }
}
