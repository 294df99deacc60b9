namespace Lumora.Tutorials;

/// <summary>The steps of a lesson in their order. Further steps can be added while one runs.</summary>
public sealed class TutorialQueue : Queue<TutorialStep>
{
    private Action? _completed;
    private CancellationToken _whileRunning = Game.Running;

    public TutorialQueue(params TutorialStep[] steps) => Add(steps);

    /// <summary>The step that waits for the player, or null.</summary>
    public TutorialStep? Current { get; private set; }

    public void Add(TutorialStep step) => Enqueue(step);
    public void Add(params TutorialStep[] steps) => Add(steps.AsEnumerable());

    public void Add(IEnumerable<TutorialStep> steps)
    {
        foreach (var step in steps)
            Enqueue(step);
    }

    /// <summary>Begins with the first step.</summary>
    /// <param name="completed">Called when the last step has been completed, or at once if there is none.</param>
    public void Start(Action completed) => Start(completed, Game.Running);

    public void Next()
    {
        Current?.Abandon();
        Current = null;
        if (TryDequeue(out var next))
        {
            Current = next;
            try
            {
                next.Do(Next, _whileRunning);
            }
            catch (Exception e) when (e is not OperationCanceledException)
            {
                // The player cannot follow a step that has failed to show itself, so the next one begins.
                Log.Exception(e, next.GetType().Name);
                if (Current == next)
                    Next();
            }
        }
        else
        {
            OnCompleted();
        }
    }

    public void OnCompleted() => _completed.Raise();

    internal void Start(Action completed, CancellationToken whileRunning)
    {
        (_completed, _whileRunning) = (completed, whileRunning);
        Next();
    }

    /// <summary>Drops all steps. Callbacks that are still to come lead to no further step.</summary>
    internal void Abandon()
    {
        Current?.Abandon();
        (Current, _completed) = (null, null);
        Clear();
    }
}
