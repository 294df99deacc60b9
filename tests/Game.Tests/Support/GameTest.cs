using System.Reflection;

namespace Lumora.Tests;

/// <summary>A new headless game for each test, with the shipped content and that of "tests/Content".</summary>
public abstract class GameTest
{
    protected TestGame Run { get; private set; } = null!;

    /// <summary>The data folder, kept in memory from one launch to the next. Every write leaves a new array.</summary>
    protected TrialDisk Files { get; private set; } = [];

    /// <summary>Options that are read at every launch. A fixture that needs a device, remote content or a real folder overrides them.</summary>
    protected virtual GameOptions Options => TrialContent.WithoutRemote;

    // Templates of "tests/Content" name classes of the test scenes, and the engine only finds those of loaded assemblies.
    static GameTest() => Assembly.Load("Scenes");

    /// <summary>Creates a game without running the steps that it takes at its start. Static state of the tests' own classes is reset too.</summary>
    public static TestGame Start(GameOptions? options = null) => new(options, typeof(Version).Assembly, typeof(Belongings).Assembly, typeof(GameTest).Assembly);

    [SetUp]
    public void BeginGame()
    {
        Files = [];
        Launch(new DateTime(2026, 3, 2, 10, 0, 5, DateTimeKind.Utc));
    }

    [TearDown]
    public void EndGame() => Run.Dispose();

    /// <summary>Closes the game and launches it again on the same data after the time away. Static state does not survive.</summary>
    protected void Restart(TimeSpan away = default)
    {
        var (now, zone) = (Clock.UtcNow, Clock.Zone);
        Run.Dispose();
        Launch(now + away, zone);
    }

    private void Launch(DateTime utc, TimeZoneInfo? zone = null)
    {
        Run = Start(Options with { FilesInMemory = Files, BeforeFirstScene = [TrialLessons.KnowAll, .. Startup.BeforeFirstScene], AfterFirstScene = Startup.AfterFirstScene });
        Clock.SetUtcNow(utc);
        if (zone is not null)
            Clock.Zone = zone;
        Run.Game.Start();
    }
}
