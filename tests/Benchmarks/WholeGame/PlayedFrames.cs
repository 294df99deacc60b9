/*
 * Times frames in two kinds of runs: a new player's game followed by crowded boards, and the main
 * page at rest. The crowded part goes through the plain board first and the lively one second, in
 * the same game, so each stage starts from the state that the last one left. LeaveFree keeps the
 * number of empty cells steady by adding or removing ballast, and Figures prints what TimedGame
 * has recorded.
 */
using Engine;
using Lumora.Merge;
using Lumora.Playthrough;
using Velmoran.UI;

namespace Lumora.Benchmarks;

/// <summary>Measures the frames of a new player's first quarter of an hour, and then those on a full board: a plain one and a <see
/// cref="LivelyBoard"/>.</summary>
internal static class PlayedFrames
{
    private const int RoomToPlay = 4;

    /// <summary>
    /// These names are also searched for in the diary's last line, to tell which action has just
    /// ended.
    /// </summary>
    private static readonly string[] Actions = [Deeds.Merge, Deeds.Produce, Deeds.Deliver];
    /// <summary>The chains that fill the board. Things of the last level merge with nothing, and the player never gets that far, so they
    /// stay.</summary>
    private static readonly TokenType[] Ballast = [TokenType.CoffeeToGo, TokenType.Pie, TokenType.Accessories, TokenType.Clothes];

    private static MergeGrid Grid => GameService.MainGameContainer.GameController!.Grid;

    public static void Run()
    {
        using var game = new TimedGame(seed: 1);
        game.Play(SensiblePlayer.Look);
        FirstQuarter(game);
        foreach (var isLively in (bool[])[false, true])
        {
            ActionsOnAFullBoard(game, isLively);
            StandingBoard(game, isLively);
        }
    }

    /// <summary>Measures the main page at rest, where Nola, the badges and the play button still move.</summary>
    public static void StandingHome()
    {
        using var game = new TimedGame(seed: 1);
        game.Play(SensiblePlayer.Look);
        // The first quarter of a minute lets the page settle, and the figures are for the half
        // minute after it.
        game.Play(static () => Wait.RealSeconds(15, Game.Running));
        game.Play(static () => Wait.RealSeconds(30, Game.Running));
        Figures.Heading("Half a minute of the main page");
        Figures.Row("A frame, ms", game.Frames.Select(static frame => frame.Time), 1);
        Figures.Row("  on a processor", game.Frames.Select(static frame => frame.Working), 1);
        Figures.Row("Bytes allocated", game.Frames.Select(static frame => (double)frame.Bytes));
        Figures.Row("Draw calls", game.Frames.Select(static frame => (double)frame.DrawCalls), 20);
    }

    private static void FirstQuarter(TimedGame game)
    {
        game.Play(() => game.She.PlayFor(TimeSpan.FromMinutes(15)));
        Figures.Heading("The first quarter of an hour, from the main page on");
        // The three filters split the frames without overlap: a covered frame counts only as
        // covered, whatever page is open.
        Print("A frame of the board, ms", static frame => frame is { IsCovered: false, IsOnBoard: true }, 16);
        Print("A frame of another page, ms", static frame => frame is { IsCovered: false, IsOnBoard: false }, 33);
        Print("A frame behind a closed curtain, ms", static frame => frame.IsCovered, null);
        PrintCollections(game);

        void Print(string name, Predicate<TimedGame.Frame> isMeant, double? aim) => Figures.Frames(name, game.Frames.FindAll(isMeant), aim);
    }

    private static void ActionsOnAFullBoard(TimedGame game, bool isLively)
    {
        var diary = game.She.Diary;
        if (isLively)
            GameService.MainGameContainer.MergeDataManager.EnergyController.Set(100);
        var longest = Actions.ToDictionary(static kind => kind, static _ => new List<TimedGame.Frame>());
        // RealTime is in seconds, so the end lies ten minutes ahead.
        var (first, end) = (0, Clock.RealTime + 600);
        // The handler is taken off after the play, or the next round would go on adding frames to
        // the lists of this one.
        game.She.Acting += Note;
        game.Play(() => game.She.PlayUntil(() =>
        {
            // The stop condition also tends the board: whenever the player asks whether to end,
            // merged or delivered things are made up for by ballast.
            LeaveFree(RoomToPlay, isLively);
            return Clock.RealTime > end;
        }));
        game.She.Acting -= Note;

        Figures.Heading($"Ten minutes with {RoomToPlay} free cells{(isLively ? ", lively" : "")}, saves included");
        foreach (var (kind, frames) in longest)
        {
            // Figures.Row throws on an empty series, so an action that never happened gets a line
            // of its own.
            if (frames.Count == 0)
            {
                Console.WriteLine($"The player came to no {kind}");
                continue;
            }
            Figures.Frames($"The longest frame of each {kind}, ms", frames, 2);
        }
        PrintCollections(game);

        void Note(bool begins)
        {
            // At the start of an action the index of the next frame is kept. At its end the
            // slowest frame since then is filed under the action's kind, and actions of other
            // kinds are passed over.
            if (begins)
                first = game.Frames.Count;
            else if (Array.Find(Actions, kind => diary.LastLine.Contains($"  {kind}: ")) is { } kind)
                longest[kind].Add(game.Frames.Skip(first).MaxBy(static frame => frame.Time));
        }
    }

    private static void PrintCollections(TimedGame game)
    {
        Figures.Row("A collection between two frames, ms", game.Collections.Select(static collection => collection.Time), 8);
        Figures.Row("  on a processor", game.Collections.Select(static collection => collection.Working), 8);
        Console.WriteLine($"  {game.Frames.Count(static frame => frame is { IsOnBoard: true, IsCovered: false, Collecting: > 0 })} frames of the board had to wait for another");
    }

    private static void StandingBoard(TimedGame game, bool isLively)
    {
        game.Play(() => game.She.PlayUntil(static () => BasePage.IsOpened<MergePage>() && BasePopup.IsStackEmpty));
        // Comes before LeaveFree, which on a lively board puts new bubbles in their place. Their
        // time then starts just before the measure.
        LivelyBoard.RemoveBubbles();
        LeaveFree(0, isLively);
        // With this energy the countdown runs, and does not end during the measure.
        var energy = GameService.MainGameContainer.MergeDataManager.EnergyController;
        energy.Set(1);
        energy.ResetTimer();
        game.Play(static () => Wait.RealSeconds(10, Game.Running));
        game.Play(static () => Wait.RealSeconds(30, Game.Running));
        // Checked after the measure: if a bubble burst or the chest opened meanwhile, the figures
        // would describe another board.
        if (isLively && !LivelyBoard.IsWhole)
            throw new InvalidOperationException("The board has not stayed lively");
        Figures.Heading($"Half a minute of a {(isLively ? "lively" : "standing")} board with {Grid.Holders.Count()} tokens");
        Figures.Row("A frame, ms", game.Frames.Select(static frame => frame.Time));
        // With an aim of 0, a frame that allocates even one byte counts as above it.
        Figures.Row("Bytes allocated", game.Frames.Select(static frame => (double)frame.Bytes), 0);
        foreach (var frame in game.Frames.Where(static frame => frame.Bytes > 0).Take(6))
            Console.WriteLine($"  {frame.Bytes,6} bytes after {frame.Second - game.Frames[0].Second:0.00} s");
        Figures.Row("Draw calls", game.Frames.Select(static frame => (double)frame.DrawCalls), 12);
    }

    private static void LeaveFree(int cells, bool isLively)
    {
        if (isLively && !LivelyBoard.IsWhole && BasePage.IsOpened<MergePage>())
        {
            // Makes room for the largest number of lively things first, then the last call brings
            // the board to the wanted count. For 0 free cells it clears up to 6, places what is
            // lacking, and fills the rest with ballast.
            LeaveFree(LivelyBoard.Cells);
            LivelyBoard.Replenish();
        }
        LeaveFree(cells);
    }

    private static void LeaveFree(int cells)
    {
        // Works in both directions from one count. With 4 wanted and 7 free, Skip leaves 3 cells
        // to fill and Take(-3) removes nothing. With 1 free, Skip leaves none and Take(3) removes
        // 3 things.
        var free = Grid.AllCells.Where(static cell => cell.IsEmpty && !Grid.IsGridLocked(cell.I, cell.J)).ToList();
        foreach (var cell in free.Skip(cells))
        {
            // The type follows from the sum of the indices, so direct neighbours differ: cell (2,
            // 3) gives 5 % 4 = 1, Pie.
            var type = Ballast[(cell.I + cell.J) % Ballast.Length];
            Grid.Spawn(cell.I, cell.J, TokensConfig.GetConfig(type, TokensConfig.GetMaxLevel(type)), showAnimation: false);
        }
        // Removes only ballast of the highest level, so lower things of the same chains stay with
        // the player.
        Grid.Holders.Where(static holder => holder.HasToken && Ballast.Contains(holder.TokenData.Type) && holder.TokenData.Level == TokensConfig.GetMaxLevel(holder.TokenData.Type))
            .Take(cells - free.Count).ToList().ForEach(Grid.Remove);
    }
}
