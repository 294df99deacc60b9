namespace Lumora.Tutorials;

/// <summary>Shows the player one thing to do, and calls <see cref="OnCompleted"/> when she has done it.</summary>
public abstract class TutorialStep(TutorialId tutorialId)
{
    private Action? _completed;

    public static event Action<TutorialStep>? Started;

    public TutorialId TutorialId { get; } = tutorialId;

    /// <inheritdoc cref="TutorialRunner.WhileRunning"/>
    protected CancellationToken WhileRunning { get; private set; } = new(canceled: true);

    public abstract void Prepare();

    /// <summary>The guidance is up.</summary>
    public void OnStarted()
    {
        Log.Warning($"TutorialStep Started: {TutorialId}.{GetType().Name}");
        Started.Raise(this);
    }

    /// <summary>The next step begins inside this call. A step that was left meanwhile ends without a word.</summary>
    public void OnCompleted()
    {
        if (_completed is not { } completed)
            return;
        _completed = null;
        Log.Warning($"TutorialStep Completed: {TutorialId}.{GetType().Name}");
        completed();
    }

    /// <summary>Somebody speaks. A lesson that has ended meanwhile hears nothing of the box.</summary>
    protected void Say(MentorMessageBox.MessageParams speech)
    {
        (speech.Open, speech.Opened) = (WhileItRuns(speech.Open), WhileItRuns(speech.Opened));
        (speech.Close, speech.Closed) = (WhileItRuns(speech.Close), WhileItRuns(speech.Closed));
        (speech.Rejected, speech.Dropped) = (WhileItRuns(speech.Rejected), WhileItRuns(speech.Dropped));
        BaseMessageBox.Open<MentorMessageBox>(speech);
    }

    public void Do(Action completed) => Do(completed, Game.Running);

    internal void Do(Action completed, CancellationToken whileRunning)
    {
        (_completed, WhileRunning) = (completed, whileRunning);
        Prepare();
    }

    internal void Abandon() => _completed = null;

    private Action? WhileItRuns(Action? callback)
    {
        var run = WhileRunning;
        return callback is null ? null : () =>
        {
            if (!run.IsCancellationRequested)
                callback();
        };
    }
}
