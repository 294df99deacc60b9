namespace Lumora.Tests;

/// <summary>A fresh headless game for each test, with the shipped content and what is there for trying things.</summary>
public abstract class GameTest
{
    protected TestGame Run { get; private set; } = null!;

    /// <summary>Without the steps that the game itself takes first. Settings held by the tests' own classes start anew too.</summary>
    public static TestGame Start(GameOptions? options = null) => new(options, typeof(Version).Assembly);

    [SetUp]
    public void BeginGame()
    {
        Run = Start(new() { Seed = 1, ContentFolders = TrialContent.WithoutRemote.ContentFolders, BeforeFirstScene = Startup.BeforeFirstScene, AfterFirstScene = Startup.AfterFirstScene });
        Clock.SetUtcNow(new DateTime(2026, 3, 2, 10, 0, 5, DateTimeKind.Utc));
        Run.Game.Start();
    }

    [TearDown]
    public void EndGame() => Run.Dispose();
}
