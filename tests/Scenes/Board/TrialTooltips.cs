using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;
using Newtonsoft.Json.Linq;

namespace Lumora.Scenes;

/// <summary>Made-up tokens and sales for tooltips and chain boxes.</summary>
public static class TrialTooltips
{
    /// <summary>Adds a chain to the catalogue, or replaces one. Its records are given without their type, and get their levels by their
    /// order.</summary>
    public static void AddChain(TokenType type, params string[] records)
    {
        var levels = records.Select(static record => JObject.Parse(record)).ToArray();
        foreach (var (index, level) in levels.Index())
        {
            level["_type"] = $"{type}";
            level["_level"] ??= index + 1;
        }
        var chains = (JArray)JObject.Parse(Json.Write(TokensConfig.Instance))["_tokenLevels"]!;
        chains.FirstOrDefault(chain => chain["_type"]!.ToObject<TokenType>() == type)?.Remove();
        chains.AddFirst(new JObject { ["_type"] = $"{type}", ["_name"] = "Trial", ["_tokens"] = new JArray([.. levels]) });
        TokensConfig.Instance.FromJson(new JObject { ["_tokenLevels"] = chains }.ToString());
    }

    /// <summary>Adds boosters and a firework, and a coffee bar that also makes rare things.</summary>
    public static void AddKinds()
    {
        foreach (var booster in (TokenType[])[TokenType.Battery, TokenType.Scissors, TokenType.CopyCamera])
            AddChain(booster, "{ '$type': 'BoosterTokenConfig' }");
        AddChain(TokenType.LevelDownFirework, "{ '$type': 'FireworkConfig' }");
        const string Piece = "{ '$type': 'TokenConfig' }";
        AddChain(TokenType.CoffeeMachine, Piece, Piece, Piece, Generator("CoffeeToGo 2", "Pie 5", "CoffeeToGo 1"), Generator("Pie 2", "CoffeeToGo 1", "Pie 1", "Pie 4", "Pie 3", "CoffeeToGo 3"));

        static string Generator(params string[] products) =>
            $"{{ '$type': 'ParentConfig', '_childItems': [{string.Join(',', products.Select(static p => $"{{ '_item': ['{p.Replace(" ", "', ")}] }}"))}] }}";
    }

    /// <summary>Shows the shipped tooltip with picture rows: four pictures for scissors, and three for the camera, of which one is missing.</summary>
    public static TokenInfoTooltip ShowRow(TokenType type)
    {
        var tooltip = Resources.Load<SceneObject>("Trials/Board/RowTooltip")!.Copy(position: new(0, -8.3f, -15)).Get<TokenInfoTooltip>()!;
        tooltip.Clicked += tooltip.Object.Destroy;
        tooltip.DoShow(TokensConfig.GetConfig(type, 1)!, 1, LayerHelper.Page, isDown: false);
        return tooltip;
    }

    public static void PutOnSale(TokenType type, int level, int gems, int stock)
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.TokenSaleShopCategory);
        PurchaseConfig.Instance.FromJson($$"""{ "_tokensShopSale": { "_cooldown": 4, "_slotsCount": 1, "_slotParams": [{ "_purchasesPerDay": {{stock}} }] } }""");
        ShopDataManager.TokensCategorySaveData[GameService.MainContainerId] = new()
        {
            RefreshTime = ShopDataManager.GetNextTokensRefreshTime(),
            SlotDatas = [new() { TokenType = type, TokenLevel = level, CurrencyType = Currency.Gems, Price = gems }],
        };
    }
}
