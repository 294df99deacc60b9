using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Tests;

/// <summary>A base for tests of a board's data, without the board on screen.</summary>
public abstract class BoardDataTest : GameTest
{
    protected static GameContainer Main => GameService.MainGameContainer;
    protected static MergeDataManager Board => Main.MergeDataManager;

    protected IEnumerable<string> Logged(LogLevel level) => Run.Log.Where(entry => entry.Level == level).Select(static entry => entry.Text);

    protected static string FileOf(string name) => EncryptionUtilities.GetMD5Hash(name);

    /// <summary>Puts a chain before the shipped ones. Each record is given without its type and level.</summary>
    protected static void AddChain(TokenType type, params string[] records) => Scenes.TrialTooltips.AddChain(type, records);

    protected static TokenData Token(TokenType type, int level, BaseTokenModifier? cover = null)
    {
        var token = TokensConfig.GetConfig(type, level)!.CreateData();
        if (cover is not null)
            token.PushModifier(cover);
        return token;
    }

    /// <summary>Replaces everything on the main board with these tokens, in reading order.</summary>
    protected static void Lay(params TokenData[] tokens)
    {
        foreach (var (index, token) in tokens.Index())
            (token.J, token.I) = Math.DivRem(index, MergeGrid.CurrentGridWidth);
        Board.SaveField(tokens);
    }

    protected static void Store(TokenData token) => Board.StorageData.Tokens.Add(new() { IndexInStorage = Board.StorageData.Tokens.Count, Token = token });

    /// <summary>Creates an event's board with 20 energy that comes back every 10 s, two storage cells and one pie.</summary>
    public static GameContainer EventBoard(bool reset = false)
    {
        GameService.EventBoardSettings = new(
            Read<EnergyConfig>("""{ "_energyCurrency": "EventEnergy", "_maxEnergy": 20, "_energyRecoverTime": 10 }"""),
            new OnePie(),
            Read<MergeStorageConfig>("""{ "_openedByDefault": 2, "_openPrices": [["Gems", 5]] }"""));
        return GameService.TryCreateGameContainer("Picnic", reset)!;
    }

    /// <summary>Lets the game run for so many seconds, at ten frames a second.</summary>
    protected void Pass(double seconds) => Run.Step((int)Math.Round(seconds * 10), 0.1);

    private static T Read<T>(string json) where T : new()
    {
        var settings = new T();
        Json.Overwrite(settings, json);
        return settings;
    }

    private sealed class OnePie : IInitialFieldProvider
    {
        public TokenData[] GetInitialLevel() => [Token(TokenType.Pie, 1)];
    }
}
