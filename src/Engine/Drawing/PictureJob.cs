namespace Engine;

/// <summary>
/// Draws one picture on another thread when its turn has come. Whoever needs it sooner draws it at once, and a dropped job does nothing.
/// </summary>
internal sealed class PictureJob
{
    /// <summary>Runs the drawing jobs. One processor stays free for the frames, and one thread for the small jobs that they wait for.</summary>
    private static readonly TaskScheduler Painters =
        new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, Math.Max(1, Environment.ProcessorCount - 1)).ConcurrentScheduler;

    private readonly TaskCompletionSource<PicturePixels> _pixels = new();
    private Func<PicturePixels>? _draw;

    public PictureJob(float density, Func<PicturePixels> draw)
    {
        (Density, _draw) = (density, draw);
        Task.Factory.StartNew(Run, CancellationToken.None, TaskCreationOptions.None, Painters);
    }

    public float Density { get; }
    public bool IsDone => _pixels.Task.IsCompleted;
    /// <summary>The drawn pixels, which still belong to this job. Null until it is done.</summary>
    public PicturePixels? Finished => _pixels.Task.IsCompletedSuccessfully ? _pixels.Task.Result : null;

    /// <summary>Draws the picture here if nobody has begun, or else waits for it. The pixels then belong to the caller.</summary>
    public PicturePixels Take()
    {
        Run();
        return _pixels.Task.GetAwaiter().GetResult();
    }

    public void Drop()
    {
        if (Interlocked.Exchange(ref _draw, null) is null)
            _pixels.Task.ContinueWith(static drawn => drawn.Result.Dispose(), CancellationToken.None, TaskContinuationOptions.OnlyOnRanToCompletion, TaskScheduler.Default);
    }

    private void Run()
    {
        if (Interlocked.Exchange(ref _draw, null) is not { } draw)
            return;
        try
        {
            _pixels.SetResult(draw());
        }
        catch (Exception e)
        {
            _pixels.SetException(e);
        }
    }
}
