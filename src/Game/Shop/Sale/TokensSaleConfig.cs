using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>The settings of the token sale: how often it changes, and what each of its slots may offer.</summary>
public sealed class TokensSaleConfig
{
    private const int MinutesInADay = 24 * 60;

    public sealed class SlotParam
    {
        [Stored] private int _minPrice, _maxPrice;
        /// <summary>How often the slot's token can be bought until the sale changes.</summary>
        [Stored] private int _purchasesPerDay;

        public int PurchasesPerDay => _purchasesPerDay;

        public bool Admits(int price) => price >= _minPrice && price <= _maxPrice;
    }

    public sealed record TokenInfo(TokenType TokenType, int Level, int GemsPrice);

    [Stored] private int _cooldown;
    [Stored] private int _skipPrice, _skipPriceIncrease, _maxPrice;
    [Stored] private int _slotsCount;
    [Stored] private SlotParam[] _slotParams = [];
    /// <summary>The chains for slots that neither the orders nor the generators can fill.</summary>
    [Stored] private TokenType[] _edgeCaseTokens = [];

    /// <summary>The number of minutes after which the sale changes.</summary>
    public int Cooldown => _cooldown > 0 ? _cooldown : MinutesInADay;
    /// <summary>The price in gems for the player's first change of the sale ahead of time. Each further one costs more, up to the maximum, until the
    /// sale changes by itself.</summary>
    public int SkipPrice => _skipPrice;
    public int SkipPriceIncrease => _skipPriceIncrease;
    public int MaxPrice => _maxPrice;

    public int GetPurchasesPerDay(int slotIndex) => _slotParams.ElementAtOrDefault(slotIndex)?.PurchasesPerDay ?? 0;

    /// <summary>Draws a token for each slot, or null where none fits. Two slots may draw the same one.</summary>
    /// <param name="sale">The present sale. Tokens that it has offered already are drawn only if nothing else fits.</param>
    public List<TokenInfo?> GetValidTokens(GameContainer board, TokensCategorySaveData sale, TokenType[]? edgeCaseTokens)
    {
        (TokenType Type, int Level)[][] sources =
        [
            [.. Ordered(board)],
            [.. Produced(board.MergeDataManager)],
            [.. (edgeCaseTokens ?? _edgeCaseTokens).Select(static type => (type, TokenHelper.MaxLevel(type)))],
        ];
        return [.. _slotParams.Take(_slotsCount).Select(Draw)];

        TokenInfo? Draw(SlotParam slot)
        {
            var candidates = sources.Select(chains => chains.SelectMany(chain => GetSlotValidTokens(chain.Type, chain.Level, slot)).ToList())
                .FirstOrDefault(static tokens => tokens.Count > 0) ?? [];
            var any = candidates.Random();
            return candidates.FindAll(token => !sale.ContainsCached(token)).Random() ?? any;
        }
    }

    private static IEnumerable<TokenInfo> GetSlotValidTokens(TokenType type, int maxLevel, SlotParam slot) =>
        Enumerable.Range(1, Math.Max(0, maxLevel)).Select(level => new TokenInfo(type, level, TokenHelper.GetPrice(type, level))).Where(token => slot.Admits(token.GemsPrice));

    /// <summary>The chains that open orders ask for, each with the highest level wanted.</summary>
    private static IEnumerable<(TokenType, int)> Ordered(GameContainer board) => board.TaskGenerationSystem.DataManager.GetTasks()
        .Where(task => task.Targets.FindCompletedItems(board).Count < task.Targets.Count())
        .SelectMany(static task => task.Targets)
        .GroupBy(static target => target.TokenType, static (type, targets) => (type, targets.Max(static target => target.Level)));

    /// <summary>The chains of the board's generators, each up to the highest level that the player has reached.</summary>
    private static IEnumerable<(TokenType, int)> Produced(MergeDataManager board) => board.GetParents()
        .SelectMany(static generator => generator.ChildItems, static (_, child) => child.Item.Type).Distinct()
        .Select(type => (type, Math.Min(TokenHelper.MaxLevel(type), board.GetMaxUnlockedLevel(type))));
}
