namespace Lumora.Merge;

// Which levels the player has seen and has had. They are kept only on the main board, and are written with its next save.
public sealed partial class MergeDataManager
{
    private const int HighestPieceLevel = 3;

    private readonly Dictionary<TokenType, HashSet<int>> _viewedTokens = [], _unlockedTokens = [];
    private MergeData? _indexed;

    /// <summary>The levels that the player has seen, by token chain. Every chain has an entry. The sets are the saved ones, not copies.</summary>
    public IReadOnlyDictionary<TokenType, HashSet<int>> ViewedTokens => Keeper._viewedTokens;
    public IReadOnlyDictionary<TokenType, HashSet<int>> UnlockedTokens => Keeper._unlockedTokens;

    private MergeDataManager Keeper => IsEventManager ? GameService.MainGameContainer.MergeDataManager.Keeper : Data == _indexed ? this : Index(Data);

    /// <summary>Records that the player has seen a token. Whoever has seen a generator counts as having seen the pieces that it is made of.</summary>
    public void OnTokenViewed(TokenType type, int level)
    {
        for (var seen = TokenHelper.IsParent(type) ? 1 : level; seen <= level; seen++)
            ViewedTokens.GetValueOrDefault(type)?.Add(seen);
    }

    public bool IsTokenViewed(TokenType type, int level)
    {
        if (TokenHelper.IsParent(type))
            OnTokenViewed(type, GetMaxUnlockedLevel(type));
        return ViewedTokens.GetValueOrDefault(type)?.Contains(level) ?? false;
    }

    public bool IsTokenTypeViewed(TokenType type) => ViewedTokens.GetValueOrDefault(type) is { Count: > 0 };

    public void TokenUnlocked(TokenType type, int level) => UnlockedTokens.GetValueOrDefault(type)?.Add(level);
    public bool IsTokenUnlocked(TokenType type, int level) => UnlockedTokens.GetValueOrDefault(type)?.Contains(level) ?? false;
    public int GetMaxUnlockedLevel(TokenType type) => UnlockedTokens.GetValueOrDefault(type) is { Count: > 0 } levels ? levels.Max() : 0;

    /// <summary>Returns how many different generators the player has built from their pieces.</summary>
    public int UniqueParentsCount() => UnlockedTokens.Keys.Count(type => GetMaxUnlockedLevel(type) > HighestPieceLevel && TokenHelper.IsParent(type));

    private MergeDataManager Index(MergeData data)
    {
        var saved = data.TokenUnlockData.ToLookup(static chain => chain.Type);
        foreach (var type in Enum.GetValues<TokenType>())
        {
            if (saved[type].FirstOrDefault() is not { } chain)
                data.TokenUnlockData.Add(chain = new() { Type = type });
            _viewedTokens[type] = chain.ViewedLevels;
            _unlockedTokens[type] = chain.UnlockedLevels;
        }
        _indexed = data;
        return this;
    }
}
