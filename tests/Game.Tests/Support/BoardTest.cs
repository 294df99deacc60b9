using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;

namespace Lumora.Tests;

/// <summary>The main board on screen without its page, for a new player with 200 energy. An error in the log fails the test.</summary>
public abstract class BoardTest : GameTest
{
    protected Player Player { get; } = new();
    protected GameController Board { get; private set; } = null!;
    protected MergeGrid Grid => Board.Grid;
    protected static MergeDataManager Saved => GameService.MainGameContainer.MergeDataManager;

    /// <summary>The words that float over the board at the moment.</summary>
    protected static IEnumerable<string> Labels => Scene.FindAll<MergePopupLabelVFX>().Select(static l => l.GetBelow<Text>()!.Value);

    [SetUp]
    public void StandUp()
    {
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        Run.Step();
        FeaturesUnlockDataManager.Init();
        PlayerDataManager.Init();
    }

    /// <inheritdoc cref="TrialBoard.Save"/>
    protected void Open(params string[] rows)
    {
        TrialBoard.Save(rows);
        OpenSaved();
    }

    protected void OpenSaved() => Board = TrialBoard.Open();

    /// <summary>Makes the test use a board that it has put together and opened itself.</summary>
    protected void OpenSaved(GameController board) => Board = board;

    protected void Reopen()
    {
        Board.ReleaseGame();
        Board.OpenAsPageDoes();
    }

    protected void RestartAndOpen(TimeSpan away = default)
    {
        Restart(away);
        StandUp();
        OpenSaved();
    }

    protected void Play(Func<Task> flow)
    {
        Run.Play(flow, limit: 600);
        Assert.That(Run.Errors, Is.Empty);
    }

    protected void Tap(int i, int j) => Play(() => Player.TapCell(i, j));
    protected void Drag((int, int) from, (int, int) to) => Play(() => Player.DragCell(from, to));
    protected void Pass(double seconds) => Play(() => Wait.Seconds(seconds, Game.Running));

    /// <summary>Feeds one event of the mouse at a place in cells, and runs one frame.</summary>
    protected void Point(PointerPhase phase, float i, float j)
    {
        Input.Feed(new(phase, 0, 0, TrialBoard.PlaceOf(i, j), false));
        Run.Step();
    }

    protected static bool Heard(SoundClip? clip) => Velmoran.SoundManager.SoundsAudio.Exists(a => a.Playing && a.AudioSource.Clip == clip);
    protected static IEnumerable<string> Reported => PKBridgeManager.Instance.Native.Reports.InMemory.Select(static r => string.Join(' ', r.Arguments));

    protected static BaseGameListener<T> Listener<T>(Action action) => new((_, _) => action());

    protected static void AssertAtRest(TokenWrapper holder) => Assert.Multiple(() =>
    {
        Assert.That(Vector3.Distance(holder.Token.Transform.Position, holder.GameController.Grid.CellOf(holder).Transform.Position - Vector3.UnitZ), Is.LessThan(0.001), "place");
        Assert.That(holder.Token.Transform.WorldScale.X, Is.EqualTo(1).Within(0.001), "size");
    });
}
