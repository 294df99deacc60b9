namespace Lumora.Tutorials;

/// <summary>Waits for the end of another lesson. One that is skipped is noticed at the next start.</summary>
public sealed class TutorialDependency(TutorialId id, Action? action)
{
    private readonly TutorialId _id = id;
    private readonly Action? _action = action;

    /// <summary>Runs the action then, or at once for a lesson that is complete.</summary>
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
