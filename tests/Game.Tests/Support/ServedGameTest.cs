using Lumora.Data;
using Lumora.Story;

namespace Lumora.Tests;

/// <summary>The game from its splash on, with a server of its own. It logs in once frames run.</summary>
public abstract class ServedGameTest : PlayedGameTest
{
    private TrialGameServer? _server;

    protected TrialGameServer Server => _server ??= new();
    protected IEnumerable<string> Lines => Run.Log.Select(static line => line.Text);

    protected override GameOptions Options => base.Options with { Server = Server.Login };

    [TearDown]
    public void EndServer()
    {
        _server?.Dispose();
        _server = null;
    }

    /// <summary>Lets the game run for so many seconds, at ten frames a second.</summary>
    protected void Pass(int seconds) => Run.Step(seconds * 10, 0.1);

    /// <summary>Stores a cloud save that is ahead of a new game. It must be called before the first frame.</summary>
    protected void StoreBetterSave() => Server.Store(
        ("PlayerData", new PlayerData { Level = 4, Likes = 300, Bucks = 120, Gems = 35, LastSaveTime = new(2026, 2, 27, 18, 30, 0) }),
        ("NarrativeData", new NarrativeData()));
}
