using Lumora.Data;
using Lumora.Story;

namespace Lumora.Tests;

/// <summary>The game from its splash on, with a server of its own. It logs in once the frames run.</summary>
public abstract class ServedGameTest : PlayedGameTest
{
    private TrialGameServer? _server;

    protected TrialGameServer Server => _server ??= new();

    protected override GameOptions Options => base.Options with { Server = Server.Login };

    [TearDown]
    public void EndServer()
    {
        _server?.Dispose();
        _server = null;
    }

    /// <summary>Before the first frame: a cloud save that is ahead of a new game.</summary>
    protected void StoreBetterSave() => Server.Store(
        ("PlayerData", new PlayerData { Level = 4, Likes = 300, Bucks = 120, Gems = 35, LastSaveTime = new(2026, 2, 27, 18, 30, 0) }),
        ("NarrativeData", new NarrativeData()));
}
