namespace Engine;

/// <summary>
/// The running game: its frame loop and all that belongs to one run. There is one at a time, and all state of the engine belongs to it, so that the
/// next game of the same process begins from nothing.
/// </summary>
public sealed class Game : IDisposable
{
    private static readonly CancellationToken Over = new(true);
    private static Game? _current;

    private readonly CancellationTokenSource _running = new();
    private readonly SynchronizationContext? _before = SynchronizationContext.Current;

    internal readonly Pump Pump;
    internal readonly World World = new();
    internal readonly Updates Updates = new();
    internal readonly Waits Waits = new();
    internal readonly Tweens Tweens = new();
    internal readonly Routines Routines = new();
    internal readonly ClockState Clock = new();
    internal readonly ApplicationState Application = new();
    internal readonly Dictionary<Type, object> Parts = [];

    public Game(GameOptions? options = null)
    {
        if (_current is not null)
            throw new InvalidOperationException("A game is running already");
        Options = options ?? new();
        Pump = new(_running.Token);
        _current = this;
        SynchronizationContext.SetSynchronizationContext(Pump);
    }

    public GameOptions Options { get; }

    public static Game Current => _current ?? throw new InvalidOperationException("No game is running");
    public static bool IsRunning => _current is { _running.IsCancellationRequested: false };

    /// <summary>A token for waits that belong to the whole game. It ends with the game, before anything is destroyed.</summary>
    public static CancellationToken Running => _current?._running.Token ?? Over;

    /// <summary>Runs the steps before the first scene, loads it, and runs the steps right after it.</summary>
    public void Start()
    {
        NativeHeap.FixLimits();
        foreach (var step in Options.BeforeFirstScene)
            step();
        if (Options.FirstScene is { } first && Scene.Load(first, activate: true) is null)
            throw new InvalidOperationException($"There is no scene {first}");
        foreach (var step in Options.AfterFirstScene)
            step();
    }

    /// <summary>
    /// Runs one frame of the given length. A long one, after the window was dragged or the machine slept, is capped for scaled time only.
    /// </summary>
    public void Step(double seconds = 1 / 60.0)
    {
        Clock.Advance(seconds);
        Input.StepFrame();
        Pump.Run();
        Updates.Run();
        Tweens.Run(Clock.Delta, Clock.Frame);
        Skeletons.StepFrame();
        ParticleSystems.StepFrame();
        Routines.Run();
        Waits.Run(Clock);
        // Routines whose wait has just ended go on here. All others run one step a frame.
        Routines.Run();
        Pump.Run();
        Updates.RunLate();
        Sounds.StepFrame();
        Graphics.RenderFrame();
        Waits.RunEndOfFrame();
        Routines.Run();
        Preferences.StepFrame();
        DataFolder.StepFrame();
    }

    /// <summary>Runs frames until the flow has ended. Fails when that takes longer than the given game time in seconds.</summary>
    public void Play(Func<Task> flow, double limit = 60, double frame = 1 / 60.0)
    {
        var end = Clock.RealTime + ClockState.ToTicks(limit);
        var task = flow();
        while (!task.IsCompleted)
        {
            if (Clock.RealTime > end)
                throw new TimeoutException($"The flow did not end within {limit} s of game time");
            Step(frame);
        }
        task.GetAwaiter().GetResult();
    }

    /// <summary>Ends all flows, then destroys everything. Late answers from other threads are dropped.</summary>
    public void Dispose()
    {
        if (!ReferenceEquals(_current, this))
            return;
        Application.Quit();
        Guard(_running.Cancel);
        // The scene that outlives the others comes last.
        foreach (var scene in World.Scenes.OrderBy(static s => s.Name == Scene.LastingName).ToArray())
            scene.Unload();
        foreach (var part in Parts.Values.OfType<IDisposable>().ToArray())
            Guard(part.Dispose);
        Guard(DataFolder.Settle);
        Pump.Close();
        _current = null;
        SynchronizationContext.SetSynchronizationContext(_before);

        // A fault in one part must not leave half a game behind, because the next one could not begin.
        static void Guard(Action step)
        {
            try
            {
                step();
            }
            catch (Exception e)
            {
                Log.Exception(e);
            }
        }
    }

    /// <summary>
    /// Returns the one object of the class that belongs to this run of the game, such as its clock or its mixer. It is made when first asked for.
    /// </summary>
    internal T Part<T>() where T : class, new()
    {
        if (Parts.TryGetValue(typeof(T), out var part))
            return (T)part;
        var made = new T();
        Parts.Add(typeof(T), made);
        return made;
    }
}
