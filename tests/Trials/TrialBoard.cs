using System.Globalization;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Trials;

/// <summary>Puts the main board on screen without its page, and reads and writes boards as short texts.</summary>
public static class TrialBoard
{
    private static readonly Dictionary<char, TokenType> Letters = new()
    {
        ['M'] = TokenType.CoffeeMachine,
        ['T'] = TokenType.Toaster,
        ['t'] = TokenType.Toast,
        ['L'] = TokenType.LootBox,
        ['D'] = TokenType.DailyLootBox,
        ['E'] = TokenType.EnergyBox,
        ['J'] = TokenType.DailyMergePowerUpBox,
        ['U'] = TokenType.SuperEnergyBox,
        ['b'] = TokenType.Bucks,
        ['g'] = TokenType.Gems,
        ['e'] = TokenType.Energy,
        ['s'] = TokenType.Stars,
        ['c'] = TokenType.CoffeeToGo,
        ['p'] = TokenType.Pie,
        ['P'] = TokenType.Purse,
        ['a'] = TokenType.Accessories,
        ['S'] = TokenType.ShoppingBag,
        ['k'] = TokenType.Clothes,
        ['o'] = TokenType.OutdoorGames,
    };

    /// <summary>Opens the board as it is saved. The cameras must already exist.</summary>
    public static GameController Open()
    {
        var board = Resources.Load<SceneObject>("Merge/Board")!.Copy().Get<GameController>()!;
        board.OpenAsPageDoes();
        return board;
    }

    /// <summary>Replaces the saved tokens. A row of text is a row of cells: "c2" is a cappuccino, "(c2)" one in a web, "[c2]" one in a box, "{c3}" a
    /// paper cup in a bubble with a minute to live, "." nothing. A chain without a letter goes by its name: "LeafPile2".</summary>
    public static void Save(params string[] rows) => GameService.MainGameContainer.MergeDataManager.SaveField(
    [
        .. rows.SelectMany((row, j) => row.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select((word, i) => Read(word, i, j))).OfType<TokenData>(),
    ]);

    extension(GameController board)
    {
        public void OpenAsPageDoes()
        {
            board.CreateGame();
            board.OnPageOpenStart();
            board.DoShowGame().Forget();
            board.OnPageOpenComplete();
        }

        /// <summary>The holder on that cell. It throws if the cell is empty.</summary>
        public TokenWrapper At(int i, int j) => board.Grid.Cells[i, j].TokenWrapper ?? throw new InvalidOperationException($"Cell {i},{j} is empty");

        /// <summary>Puts a token on a cell, written as in <see cref="Save"/>.</summary>
        public void Land(string thing, int i, int j) => board.Grid.Spawn(i, j, Read(thing, i, j)!, showAnimation: false);

        /// <summary>One row as <see cref="Save"/> takes it, without the empty cells at its end.</summary>
        public string Row(int j) => string.Join(' ', Enumerable.Range(0, MergeGrid.CurrentGridWidth).Select(i => Write(board.Grid.Cells[i, j].TokenWrapper?.TokenData))).TrimEnd(' ', '.');
    }

    extension(Player player)
    {
        /// <summary>Taps a cell of the open board, by column and row, in any page or scene.</summary>
        public Task TapCell(int i, int j) => player.Tap(PlaceOf(i, j));

        public Task DragCell((int I, int J) from, (int I, int J) to, double seconds = 0.2) => player.Drag(seconds, PlaceOf(from.I, from.J), PlaceOf(to.I, to.J));

        /// <summary>Puts two equal tokens on the open board, which must have room for them, and merges them.</summary>
        public async Task MergeAPair()
        {
            var grid = GameService.CurrentGameContainer.GameController!.Grid;
            (int I, int J)[] free = [.. from j in Enumerable.Range(0, 6) from i in Enumerable.Range(0, MergeGrid.CurrentGridWidth) where grid.Cells[i, j].TokenWrapper is null select (i, j)];
            foreach (var (i, j) in free[..2])
                grid.Spawn(i, j, TokensConfig.GetConfig(TokenType.CoffeeToGo, 2), false);
            await Wait.Seconds(0.5, Game.Running);
            await player.DragCell(free[0], free[1]);
        }

        /// <summary>Merges the pair that an idle player would be shown, if there is one.</summary>
        public async Task MergeWhatIsThere()
        {
            MergeHintController.Find();
            if (MergeHintController.TokenA is not { } from || MergeHintController.TokenB is not { } to)
                return;
            MergeHintController.Stop();
            await player.DragCell(from.Index, to.Index);
        }

        public async Task Store(int i, int j)
        {
            await player.Drag(0.2, PlaceOf(i, j), Player.PlaceOf(await player.See("Storage/Button")));
            await Wait.Seconds(0.3, Game.Running);
        }

        public async Task OpenStorage()
        {
            await player.Tap("Storage/Button");
            await Wait.Until(static () => BasePopup.Top is StoragePopup { ViewState: ViewState.Opened }, Game.Running);
        }
    }

    /// <summary>The place of a cell in screen pixels. Fractions lie between cells, and cells off the board lie beside it.</summary>
    public static Vector2 PlaceOf(float i, float j)
    {
        var grid = GameService.CurrentGameContainer.GameController!.Grid;
        var (column, row) = ((int)Math.Clamp(i, 0, MergeGrid.CurrentGridWidth - 1), (int)Math.Clamp(j, 0, MergeGrid.CurrentGridHeight - 1));
        var local = grid.GetLocalPosition(column, row) + new Vector2(i - column, row - j) * grid.CellSize;
        return CameraManager.GetScreenPosition(grid.Object.Layer, grid.Transform.ToWorld(new(local, 0))).AsVector2();
    }

    internal static TokenData? Read(string word, int i, int j)
    {
        if (word == ".")
            return null;
        var name = word.Trim('(', ')', '[', ']', '{', '}');
        var chain = string.Concat(name.TakeWhile(char.IsLetter));
        var type = chain is [var letter] ? Letters[letter] : Enum.Parse<TokenType>(chain);
        var token = TokensConfig.GetConfig(type, int.Parse(name[chain.Length..], CultureInfo.InvariantCulture))!.CreateData();
        (token.I, token.J) = (i, j);
        if (word[0] is '(' or '[')
            token.PushModifier(new LockedTokenModifier { IsRemovable = true });
        if (word[0] == '[')
            token.PushModifier(new BoxedTokenModifier());
        if (word[0] == '{')
            token.PushModifier(new BubbleTokenModifier { PopTime = Clock.UtcNow.AddMinutes(1) });
        return token;
    }

    private static string Write(TokenData? token)
    {
        if (token is null)
            return ".";
        var name = $"{Letters.Where(l => l.Value == token.Type).Select(static l => l.Key).FirstOrDefault('?')}{token.Level}";
        return token.Modifier switch { LockedTokenModifier => $"({name})", BoxedTokenModifier => $"[{name}]", BubbleTokenModifier => $"{{{name}}}", _ => name };
    }
}
