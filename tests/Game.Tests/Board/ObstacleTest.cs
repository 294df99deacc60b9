using Lumora.Data;
using Lumora.Merge;
using Lumora.Scenes;

namespace Lumora.Tests;

/// <summary>
/// The base of tests with obstacles, which have settings of their own here. Only the can comes by itself, after 2 energy. All act twice a day, 10 s
/// apart, and leave a cupcake. Waste and ice have two levels of two taps, and leave a biscuit; two of each fit on the board.
/// </summary>
public abstract class ObstacleTest : InfoPanelTest
{
    protected TokenObstacle Obstacle => Grid.Holders.Select(static holder => holder.Token).OfType<TokenObstacle>().First();

    protected int Count<T>() where T : BaseToken => Grid.Holders.Count(static holder => holder.Token is T);

    [SetUp]
    public void UseTheCatalogue()
    {
        _ = Saved;
        AddObstacle(TokenType.CrazyCan, "'_tokenType': 'LeafPile', '_level': 2", "Main");
        AddObstacle(TokenType.CrazyFreezer, "'_tokenType': 'IceCube', '_level': 2", "Picnic");
        AddObstacle(TokenType.CrazyVacuum, "'_tokenType': 'Trash', '_level': 2, '_bubbleId': 'Dust', '_bubbleLifetime': 5, '_bubbleMaxAmount': 1", "Picnic");
        var waste = $"{{ '$type': 'ObstacleWasteConfig', '_maxAmountOnField': 2, '_energyToCLean': 2, {Leaves(1)} }}";
        foreach (var type in (TokenType[])[TokenType.LeafPile, TokenType.Trash, TokenType.IceCube])
            TrialTooltips.AddChain(type, waste, waste);
    }

    protected static void Unlock() => FeaturesUnlockDataManager.UnlockFeature(FeatureNames.Obstacles, forced: true);

    protected void RestartWithTheCatalogue(TimeSpan away = default)
    {
        Restart(away);
        StandUp();
        UseTheCatalogue();
        OpenSaved();
    }

    /// <summary>Opens a board whose first token is an obstacle, and lets that ask for these tokens.</summary>
    protected void OpenWanting(string ransom, params string[] rows)
    {
        TrialBoard.Save(rows);
        ((ObstacleTokenModifier)Saved.GetTokens()[0].Modifier!).RansomTokens =
            [.. ransom.Split(' ').Select(TrialOrders.Token).Select(static token => new RansomTokenData { TokenType = token.TokenType, Level = token.TokenLevel })];
        OpenSaved();
    }

    /// <summary>Lets a token land that cannot be frozen, far from the first rows.</summary>
    protected void Land()
    {
        var cell = Grid.GetClosestFree(6, 8)!;
        Grid.Spawn(cell.I, cell.J, TokensConfig.GetConfig(TokenType.CoffeeMachine, 4), showAnimation: false);
    }

    private static string Leaves(int level) => $"'_destructionRewards': {{ '_destructionRewards': [{{ '_item': ['Pie', {level}], '_weight': 100 }}] }}";

    private static void AddObstacle(TokenType type, string waste, string board) => TrialTooltips.AddChain(type, $$"""
        { '$type': 'ObstacleConfig', '_category': 'Obstacle', '_fieldId': '{{board}}', '_maxOnField': 1, '_spentEnergySpawnTrigger': 2, '_minEmptyCellsSpawnTrigger': 3,
          '_chargeLimitPerDay': 2, '_chargeCooldown': 10, '_ransomTokensAmount': 3, '_ransomTokensMinLevel': 2, '_ransomTokensMaxLevel': 3,
          '_obstacleWasteTokens': [{ {{waste}} }], {{Leaves(2)}} }
        """);
}
