using System.Reflection;
using Engine;

namespace Trying;

/// <summary>A headless game for one test. What earlier tests left in static fields is gone when it begins.</summary>
public sealed class TestGame : IDisposable
{
    private readonly List<LogEntry> _log = [];

    /// <param name="options">Without options: the shipped content, an own empty data folder, a fixed random source.</param>
    /// <param name="resets">Assemblies whose static state belongs to one run of the game.</param>
    public TestGame(GameOptions? options = null, params Assembly[] resets)
    {
        StaticState.Renew([Assembly.Load("Packages"), .. resets]);
        Game = new(options ?? new GameOptions { Seed = 1 });
        Engine.Log.Written += _log.Add;
    }

    public Game Game { get; }
    public IReadOnlyList<LogEntry> Log => _log;
    public IEnumerable<string> Errors => _log.Where(e => e.Level >= LogLevel.Error).Select(e => e.Text);

    public void Step(int frames = 1, double seconds = 1 / 60.0)
    {
        for (var i = 0; i < frames; i++)
            Game.Step(seconds);
    }

    /// <summary>Steps frames until the flow ends.</summary>
    public void Play(Func<Task> flow, double limit = 60) => Game.Play(flow, limit);

    public void Dispose() => Game.Dispose();
}
