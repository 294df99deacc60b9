using System.Collections.Concurrent;

namespace Lumora.Online;

/// <summary>
/// The thread of the desktop layer, which runs jobs in their order and ends with the game. Without a window, game time is faster than
/// any thread, so the jobs are posted to the frame loop instead.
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
    /// Adds a job. Called on the main thread. A job must not wait for the main thread, which waits for all jobs when the game ends.
    /// </summary>
    public void Post(Action job)
    {
        if (_jobs is null)
            Answer(job);
        else if (!_jobs.IsAddingCompleted)
            _jobs.Add(job);
    }

    /// <summary>Runs an action on the main thread, after the callbacks that earlier jobs have posted. Called by jobs.</summary>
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
