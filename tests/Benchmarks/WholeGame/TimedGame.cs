using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime;
using Engine;
using Lumora.Merge;
using Lumora.Playthrough;
using Velmoran.UI;

namespace Lumora.Benchmarks;

/// <summary>The shipped game on a large screen, with real files and sounds and a GPU that only takes the calls. The trial player's own code runs
/// between the frames, so a frame's time is the game's alone.</summary>
internal sealed class TimedGame : SynchronizationContext, IDisposable
{
    /// <summary>The measures of one frame, with times in milliseconds. Working (on a processor), compiling and collecting are parts of the
    /// whole.</summary>
    public readonly record struct Frame(double Second, double Time, double Working, double Compiling, double Collecting, long Bytes, int DrawCalls, string Doing, bool IsCovered, bool IsOnBoard)
    {
        public override string ToString() => $"  {Time,6:0.0} ms ({Working:0.0} working, {Compiling:0.0} compiling, {Collecting:0.0} collecting) at {Second:0.00} s, after {Doing}";
    }

    public static readonly TimeSpan FrameLength = TimeSpan.FromSeconds(1 / 60.0);

    private readonly ScratchFolder _folder = new();
    private readonly RecordingGpu _gpu = new();
    private readonly SteppedSpeakers _speakers = new();
    /// <summary>The trial player's code that waits for its turn between frames. Other threads add to it when something that the player awaits ends
    /// there.</summary>
    private readonly ConcurrentQueue<Action> _thoughts = [];
    private readonly Handset _handset;

    /// <param name="save">Fills the data folder. Without it a new player begins.</param>
    public TimedGame(int seed, Action<string>? save = null, int width = 1080)
    {
        save?.Invoke(_folder.Path);
        She = new(seed);
        _handset = new(seed) { Folder = _folder.Path, Gpu = _gpu, Speakers = _speakers };
        // The program warms up in the same way.
        Startup.WarmUp();
        Startup.RunAhead();
        _handset.Launch(() => Player.Resize(width, width * 16 / 9));
    }

    public SensiblePlayer She { get; }
    public SteppedSpeakers Speakers => _speakers;
    public long TextureBytes => _gpu.Bytes;

    /// <summary>The frames of the last <see cref="Play"/>, as far as it has come.</summary>
    public List<Frame> Frames { get; } = new(10_000);

    /// <summary>The time of each garbage collection between two of these frames, in milliseconds.</summary>
    public List<(double Time, double Working)> Collections { get; } = [];

    public void Play(Func<Task> flow)
    {
        Frames.Clear();
        Collections.Clear();
        Task task = null!;
        _thoughts.Enqueue(() => task = flow());
        for (Think(); !task.IsCompleted; Think())
            Step();
        _handset.Play(() => task);
    }

    public override void Post(SendOrPostCallback thought, object? state) => _thoughts.Enqueue(() => thought(state));

    public void Dispose()
    {
        _handset.Dispose();
        _folder.Dispose();
    }

    public static bool AreOtherThreadsBusy()
    {
        ThreadPool.GetMaxThreads(out var all, out _);
        ThreadPool.GetAvailableThreads(out var free, out _);
        return free < all || ThreadPool.PendingWorkItemCount > 0;
    }

    private static bool IsCurtainClosed() =>
        Fade.Overlay is { } curtain && curtain.Transform.Opacity * curtain.GetBelow<Image>()!.Color.A >= 0.98f;

    private void Think()
    {
        var games = Current;
        SetSynchronizationContext(this);
        while (_thoughts.TryDequeue(out var thought))
            thought();
        SetSynchronizationContext(games);
    }

    // Garbage is collected at the point where the window's loop does it.
    private void Collect()
    {
        var (count, working, start) = (GC.CollectionCount(0), ThreadTime.Milliseconds, Stopwatch.GetTimestamp());
        IdleCollector.Run(isAtRest: !Painter.Current.Gpu!.HasDrawn);
        if (GC.CollectionCount(0) != count)
            Collections.Add((Stopwatch.GetElapsedTime(start).TotalMilliseconds, ThreadTime.Milliseconds - working));
    }

    private void Step()
    {
        // The picture of the frame before stays on screen while this one is made.
        var wasCovered = IsCurtainClosed();
        var (compiling, collecting, bytes) = (JitInfo.GetCompilationTime(currentThread: true), GC.GetTotalPauseDuration(), GC.GetAllocatedBytesForCurrentThread());
        var (working, start) = (ThreadTime.Milliseconds, Stopwatch.GetTimestamp());
        Game.Current.Step(FrameLength.TotalSeconds);
        var time = Stopwatch.GetElapsedTime(start);
        Frames.Add(new(Clock.RealTime, time.TotalMilliseconds, ThreadTime.Milliseconds - working, (JitInfo.GetCompilationTime(currentThread: true) - compiling).TotalMilliseconds,
            (GC.GetTotalPauseDuration() - collecting).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - bytes, _gpu.DrawCalls, She.Diary.LastLine,
            wasCovered || IsCurtainClosed(), BasePage.IsOpened<MergePage>()));
        _speakers.Step();
        if (time < FrameLength / 2)
            Collect();

        // Threads that draw pictures and sounds get as much time as in a window. Only the idle rest of a frame is left out.
        while (AreOtherThreadsBusy() && Stopwatch.GetElapsedTime(start) < FrameLength)
            Thread.Sleep(1);
    }
}
