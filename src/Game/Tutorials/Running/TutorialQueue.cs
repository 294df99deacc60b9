namespace Lumora.Tutorials;

/// <summary>A lesson's steps in their order. More may be added while one runs.</summary>
public sealed class TutorialQueue : Queue<TutorialStep>
{
    private Action? _completed;
    private CancellationToken _whileRunning = Game.Running;

    public TutorialQueue(params TutorialStep[] steps) => Add(steps);

    /// <summary>The one that waits for the player.</summary>
    public TutorialStep? Current { get; private set; }

    public void Add(TutorialStep step) => Enqueue(step);
    public void Add(params TutorialStep[] steps) => Add(steps.AsEnumerable());

    public void Add(IEnumerable<TutorialStep> steps)
    {
        foreach (var step in steps)
            Enqueue(step);
    }

    /// <param name="completed">Runs when the last step is done, or now if there is none.</param>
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
                // The player cannot follow what was not shown.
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

    /// <summary>Nothing that is still on its way leads to a further step.</summary>
    internal void Abandon()
    {
        Current?.Abandon();
        (Current, _completed) = (null, null);
        Clear();
    }
}
