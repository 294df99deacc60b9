/*
 * Times three steps on a board whose cells are all filled: a plain frame, a merge, and releasing
 * and creating the board. Each preparation calls Open once inside a fresh game and returns the
 * action to repeat, so loading and filling stay out of the timing.
 */
using Engine;
using Lumora.Merge;
using Lumora.Trials;

namespace Lumora.Benchmarks;

/// <summary>Measures the main board with a token on each of its 126 cells.</summary>
internal static class BoardMeasures
{
    public static readonly Measure[] All =
    [
        new("A full board standing, one token selected", Stand, Drawn),
        new("A merge on a full board with its save", Merge, Drawn),
        new("Closing and opening a full board", Reopen, Drawn),
    ];

    private static GameOptions Drawn() => new() { Gpu = new RecordingGpu(), BeforeFirstScene = [TrialLessons.KnowAll, .. Startup.BeforeFirstScene], AfterFirstScene = Startup.AfterFirstScene };

    private static GameController Open()
    {
        Game.Current.Start();
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        var kinds = TokensConfig.Chains.SelectMany(static chain => chain.Levels).ToArray();
        // Cells count along rows of 7, so cell 0 is (0, 0) and cell 125 is (6, 17). The kinds
        // start over when they run out. The field is saved before CreateGame, which then finds it.
        GameService.MainGameContainer.MergeDataManager.SaveField([.. Enumerable.Range(0, 126).Select(cell => On(cell % 7, cell / 7, kinds[cell % kinds.Length]))]);
        var board = Resources.Load<SceneObject>("Merge/Board")!.Copy().Get<GameController>()!;
        board.CreateGame();
        return board;
    }

    private static TokenData On(int i, int j, BaseTokenConfig kind)
    {
        var token = kind.CreateData();
        (token.I, token.J) = (i, j);
        return token;
    }

    private static Action Stand()
    {
        var board = Open();
        board.SelectedToken = board.Grid.Cells[0, 0].TokenWrapper;
        return static () => Game.Current.Step();
    }

    // The pair is put back without a save of its own, so that each step writes the file once.
    private static Action Merge()
    {
        var board = Open();
        var (grid, espresso) = (board.Grid, TokensConfig.GetConfig(TokenType.CoffeeToGo, 1)!);
        return () =>
        {
            grid.IsStateChangedAllowed = false;
            // Both cells are emptied before spawning, because the first step finds the saved
            // tokens there and later steps find what the last merge left.
            grid.Cells[0, 0].RemoveWrapper(true);
            grid.Cells[1, 0].RemoveWrapper(true);
            board.Merge(grid.Spawn(0, 0, espresso, false)!, grid.Spawn(1, 0, espresso, false)!);
            grid.IsStateChangedAllowed = true;
            Game.Current.Step(0.5);
        };
    }

    private static Action Reopen()
    {
        var board = Open();
        return () =>
        {
            board.ReleaseGame();
            board.CreateGame();
            Game.Current.Step();
        };
    }
}
