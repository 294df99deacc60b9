namespace Lumora.Merge;

/// <summary>The levels of one chain. They may be of different kinds, and stand in any order.</summary>
public sealed class TokenLevelsConfig : IReadFromFile
{
    [Stored] private TokenType _type;
    [Stored] private string _name = "";
    [Stored] private TokenCollectionType _collectionType;
    [Stored] private BaseTokenConfig[] _tokens = [];

    private readonly Dictionary<int, BaseTokenConfig> _byLevel = [];

    public TokenType Type => _type;
    public TokenCollectionType CollectionType => _collectionType;
    /// <summary>The chain's name in the player's language, or the one in the settings if there is no such text.</summary>
    public string Name => TokenTexts.OfChain(_type) ?? _name;
    public int MaxLevel => _tokens.Length;
    /// <summary>The records of all levels, from level 1 upwards.</summary>
    public IEnumerable<BaseTokenConfig> Levels => Enumerable.Range(1, MaxLevel).Select(FindConfig).OfType<BaseTokenConfig>();

    public bool HasUpgrade(int level) => level < MaxLevel;
    public BaseTokenConfig? FindConfig(int level) => _byLevel.GetValueOrDefault(level);
    public IEnumerable<BaseTokenConfig> FindConfigs(TokenCategory category) => _tokens.Where(token => token.Category == category);

    public void OnAfterDeserialize()
    {
        foreach (var stray in _tokens.OfType<ObstacleConfig>().Where(static obstacle => !obstacle.IsOfKnownType))
        {
            Log.Error($"[TokensConfig] {stray.Type}:{stray.Level} cannot be an obstacle, and is left out.");
            _tokens = Array.FindAll(_tokens, token => token != stray);
        }
        _byLevel.Clear();
        foreach (var token in _tokens)
            _byLevel.TryAdd(token.Level, token);
    }
}
