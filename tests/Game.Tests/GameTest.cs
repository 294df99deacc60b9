using Engine;
using Trying;

/// <summary>A fresh headless game with the shipped content for each test.</summary>
public abstract class GameTest
{
    protected TestGame Run { get; private set; } = null!;

    [SetUp]
    public void BeginGame()
    {
        Run = new(null, typeof(Version).Assembly, typeof(GameTest).Assembly);
        Clock.SetUtcNow(new DateTime(2026, 3, 2, 10, 0, 5, DateTimeKind.Utc));
        Velmoran.MainThreadHelper.BeforeSceneLoad();
    }

    [TearDown]
    public void EndGame() => Run.Dispose();
}
