namespace Lumora.Merge;

/// <summary>Chooses the three tokens that a pick box offers, each from another chain.</summary>
public abstract class BasePickingItems
{
    protected const int OfferSize = 3;

    [Stored] private TokenType[] _edgeCaseTokens = [];

    /// <summary>The chains that a pick box offers when the board has too little to choose from.</summary>
    public TokenType[] EdgeCaseTokens => _edgeCaseTokens;

    /// <summary>
    /// Draws the tokens that a pick box offers. There are fewer than three only when even <see cref="EdgeCaseTokens"/> has too few.
    /// </summary>
    public List<BaseTokenData> GetItems(int level)
    {
        var types = new HashSet<TokenType>();
        var sources = GetSources(GameService.CurrentGameContainer).Select(static source => source.Except(GlobalRestrictionsConfig.Restrictions));
        foreach (var source in sources.Append(_edgeCaseTokens))
            if (types.Count < OfferSize)
                types.UnionWith(source.Where(type => GetCap(type) > 0));

        var offer = new List<BaseTokenData>();
        while (offer.Count < OfferSize && types.Count > 0)
        {
            var type = types.Random();
            types.Remove(type);
            offer.Add(new(type, Math.Clamp(level, 1, GetCap(type))));
        }
        return offer;
    }

    protected abstract IEnumerable<TokenType>[] GetSources(GameContainer board);

    /// <summary>Returns the highest level of a chain that a pick box may offer, or 0 if it may offer none.</summary>
    protected abstract int GetCap(TokenType type);
}

/// <summary>Fills a pick box with tokens that the orders want, and then with those that the player's generators produce.</summary>
public sealed class TokenPickingItems : BasePickingItems
{
    protected override IEnumerable<TokenType>[] GetSources(GameContainer board) =>
        [board.GetWantedTypes(), board.MergeDataManager.GetParents().SelectMany(static generator => generator.ChildItems).Select(static child => child.Item.Type)];

    protected override int GetCap(TokenType type) => TokensConfig.GetMaxLevel(type, TokenCategory.Regular);
}

/// <summary>Fills a pick box with generators of the chains that the player already has.</summary>
public sealed class ParentPickingItems : BasePickingItems
{
    protected override IEnumerable<TokenType>[] GetSources(GameContainer board)
    {
        var unboxed = board.MergeDataManager.GetTokens().Where(static token => token.Modifier is not BoxedTokenModifier);
        return [unboxed.Concat(board.MergeDataManager.StoredTokens).Select(static token => token.Type).Where(TokenHelper.IsParent)];
    }

    protected override int GetCap(TokenType type) => TokensConfig.GetMaxLevel(type);
}
