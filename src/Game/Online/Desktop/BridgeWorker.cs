using System.Collections.Concurrent;

namespace Lumora.Online;

/// <summary>
/// The thread that does the work of <see cref="PellkitBridge"/>, one job after the other. It ends with the game. Without a window, game time runs
/// faster than any thread, so the jobs run in the game's frames instead.
/// </summary>
public sealed class BridgeWorker
{
    private readonly SynchronizationContext _main = SynchronizationContext.Current!;
    private readonly BlockingCollection<Action>? _jobs;

    public BridgeWorker()
    {
        if (IsHeadless)
            return;
        _jobs = [];
        var thread = new Thread(Work) { Name = "Pellkit", IsBackground = true };
        thread.Start();
        Game.Running.Register(() =>
        {
            _jobs.CompleteAdding();
            thread.Join();
        });
    }

    public static bool IsHeadless => Game.Current.Options.Gpu is null;

    /// <summary>
    /// Adds a job to the thread's queue. Called on the main thread. A job must never wait for the main thread, because the main thread waits for all
    /// jobs when the game ends.
    /// </summary>
    public void Post(Action job)
    {
        if (_jobs is null)
            Answer(job);
        else if (!_jobs.IsAddingCompleted)
            _jobs.Add(job);
    }

    /// <summary>Runs an action on the main thread. Called by jobs. The actions run in the order in which the jobs have added them.</summary>
    public void Answer(Action action) => _main.Post(static action => ((Action)action!)(), action);

    private void Work()
    {
        foreach (var job in _jobs!.GetConsumingEnumerable())
        {
            try
            {
                job();
            }
            catch (Exception e)
            {
                Answer(() => Log.Exception(e));
            }
        }
    }
}
