using System.Reflection;
using Engine;

namespace Trying;

/// <summary>A headless game for one test. It begins without anything that earlier tests left in static fields.</summary>
public sealed class TestGame : IDisposable
{
    private readonly List<LogEntry> _log = [];

    /// <param name="options">Without options the game gets the shipped content, an empty data folder of its own and a fixed random seed.</param>
    /// <param name="resets">Assemblies whose static state belongs to one run of the game, beside the packages and the tests themselves.</param>
    public TestGame(GameOptions? options = null, params Assembly[] resets)
    {
        var tests = AppDomain.CurrentDomain.GetAssemblies().Where(static a => a.GetName().Name!.EndsWith(".Tests", StringComparison.Ordinal));
        StaticState.Renew([Assembly.Load("Packages"), .. resets, .. tests]);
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

    /// <summary>Steps frames until the flow ends, for at most the given number of seconds.</summary>
    public void Play(Func<Task> flow, double limit = 60) => Game.Play(flow, limit);

    public void Dispose() => Game.Dispose();
}
