namespace Lumora.Tutorials;

/// <summary>Runs an action when another lesson has been completed. A lesson that is skipped is noticed at the next start of the game.</summary>
public sealed class TutorialDependency(TutorialId id, Action? action)
{
    private readonly TutorialId _id = id;
    private readonly Action? _action = action;

    /// <summary>Runs the action when the lesson has been completed, or at once if it already is.</summary>
    public static void Add(TutorialId id, Action? action)
    {
        if (TutorialController.IsStepCompleted(id))
            action?.Invoke();
        else
            new TutorialDependency(id, action).Subscribe();
    }

    public void Subscribe() => TutorialController.Complete += OnComplete;

    public void OnComplete(TutorialId id)
    {
        if (id != _id)
            return;
        TutorialController.Complete -= OnComplete;
        _action?.Invoke();
    }
}
