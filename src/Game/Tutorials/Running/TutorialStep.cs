namespace Lumora.Tutorials;

/// <summary>A part of a lesson that shows the player one thing to do, and calls <see cref="OnCompleted"/> when that is done.</summary>
public abstract class TutorialStep(TutorialId tutorialId)
{
    private Action? _completed;

    public static event Action<TutorialStep>? Started;

    public TutorialId TutorialId { get; } = tutorialId;

    /// <summary>
    /// Cancelled when the lesson ends, in whatever way. All waits of the step use it, and <c>WhileRunning.Register</c> removes its
    /// handlers.
    /// </summary>
    protected CancellationToken WhileRunning { get; private set; } = new(canceled: true);

    public abstract void Prepare();

    /// <summary>Reports that the guidance of the step is shown.</summary>
    public void OnStarted()
    {
        Log.Warning($"TutorialStep Started: {TutorialId}.{GetType().Name}");
        Started.Raise(this);
    }

    /// <summary>Begins the next step, within this call. It has no effect if the step has been left already.</summary>
    public void OnCompleted()
    {
        if (_completed is not { } completed)
            return;
        _completed = null;
        Log.Warning($"TutorialStep Completed: {TutorialId}.{GetType().Name}");
        completed();
    }

    /// <summary>Shows a speech. Its callbacks are not called any more once the lesson has ended.</summary>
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
