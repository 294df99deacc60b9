using Lumora.Data;
using Velmoran.AssetManagement;

namespace Lumora.Merge;

/// <summary>Provides the kinds of chains, and the names, pictures and animations of tokens. All answers are kept for the whole run.</summary>
public static class TokenHelper
{
    public static readonly (Color32 color, Color32 outline) GemsColor = (new(255, 19, 243, 255), new(152, 11, 115, 255));
    public static readonly (Color32 color, Color32 outline) BucksColor = (new(104, 255, 99, 255), new(0, 92, 0, 255));
    public static readonly (Color32 color, Color32 outline) EnergyColor = (new(25, 255, 240, 255), new(0, 128, 199, 255));
    public static readonly (Color32 color, Color32 outline) StarsColor = (new(255, 218, 24, 255), new(199, 83, 0, 255));
    public static readonly (Color32 color, Color32 outline) RegularColor = (new(255, 255, 255, 255), new(152, 155, 212, 255));
    public static readonly (Color32 color, Color32 outline) EventColor = (new(255, 255, 255, 255), new(12, 34, 139, 255));

    private static readonly Dictionary<TokenType, bool> Parents = [], DisposableParents = [], Producers = [], Consumable = [];
    private static readonly Dictionary<(TokenType, int), bool> LeveledParents = [];
    private static readonly Dictionary<TokenType, int> MaxLevels = [];
    private static readonly Dictionary<TokenType, TokenType> PiecesResults = [];
    private static readonly Dictionary<TokenType, CleanerConfig?> Cleaners = [];
    private static readonly Dictionary<(TokenType, int), Sprite> SpritesDictionary = [];
    private static readonly Dictionary<string, SceneObject> AnimationsDictionary = [];

    /// <summary>Whether any level of the chain is a generator. Its lower levels may only be pieces of one.</summary>
    public static bool IsParent(TokenType type) => Remember(Parents, type, static t => HasLevelOf<IParentConfig>(t));
    public static bool IsParent((TokenType type, int level) token) => Remember(LeveledParents, token, static t => TokensConfig.GetConfig(t.Item1, t.Item2) is IParentConfig);
    public static bool IsProducer(TokenType type) => Remember(Producers, type, static t => HasLevelOf<IProducerConfig>(t));
    public static bool IsDisposableParent(TokenType type) => Remember(DisposableParents, type, static t => HasLevelOf<DisposableParentConfig>(t));
    public static bool IsConsumable(TokenType type) => Remember(Consumable, type, static t => HasLevelOf<ConsumableTokenConfig>(t));
    public static int MaxLevel(TokenType type) => Remember(MaxLevels, type, static t => TokensConfig.GetMaxLevel(t));

    /// <summary>Whether the saved state covers or encloses the token, like a web or a bubble, instead of belonging to its kind.</summary>
    public static bool IsCover(BaseTokenModifier modifier) => modifier
        is HiddenTokenModifier or BoxedTokenModifier or LockedTokenModifier or PlayerLevelLockTokenModifier or IBubbleTokenModifier or IceCubeTokenModifier;

    public static CleanerConfig? GetCleaner(TokenType targetToken) => Remember(Cleaners, targetToken, static target =>
        TokensConfig.FindLevelsConfigs(TokenCategory.Cleaner).OfType<CleanerConfig>().FirstOrDefault(cleaner => cleaner.TargetTokens.Contains(target)));

    /// <summary>Returns the chain that the pieces of this one become in the end, or Empty.</summary>
    public static TokenType GetPiecesResult(TokenType type)
    {
        if (!PiecesResults.TryGetValue(type, out var result) && LevelsOf<PiecesTokenConfig>(type).FirstOrDefault(static p => p.NextTokenType != TokenType.Empty) is { } pieces)
            PiecesResults[type] = result = pieces.NextTokenType;
        return result;
    }

    /// <summary>Returns the token's price in the shop, in gems.</summary>
    public static int GetPrice(TokenType type, int level) => TokensConfig.GetConfig(type, level)?.StorePrice ?? 0;
    public static BaseTokenData? GetParent(TokenType type, int level) => TokensConfig.GetConfig(type, level)?.Parent;

    public static bool IsParentUnlocked(TokenType type, int level) => TokensConfig.GetConfig(type, level) is TokenConfig { Parent: { } parent }
        && GameService.CurrentGameContainer.MergeDataManager.GetMaxUnlockedLevel(parent.Type) >= parent.Level;

    public static string CategoryName(TokenType type) => TokensConfig.FindLevelsConfig(type)?.Name ?? "";

    public static string Name((TokenType type, int level) token)
    {
        var (type, level) = ShownAs(token.type, token.level);
        return TokenTexts.OfToken(type, level) ?? "";
    }

    public static (Color32 color, Color32 outline) GetTextColors(TokenType type) => type switch
    {
        TokenType.Bucks => BucksColor,
        TokenType.Gems => GemsColor,
        TokenType.Energy or TokenType.EventEnergy => EnergyColor,
        _ when type == TokenType.Stars || IsProducer(type) => StarsColor,
        _ => RegularColor,
    };

    /// <summary>Loads the token's picture. The result is a fallback picture when it has none, and null when the load was cancelled.</summary>
    public static async Task<Sprite?> LoadIcon(TokenType type, int level, CancellationToken cancellationToken)
    {
        var shown = ShownAs(type, level);
        if (SpritesDictionary.TryGetValue(shown, out var known))
            return known;

        var key = TokenInfo.IconKeyOf(shown.Type, shown.Level);
        try
        {
            if (await Assets.LoadAsync<Sprite>(key, cancellationToken: cancellationToken) is { } sprite)
            {
                sprite.Prepare();
                SpritesDictionary.TryAdd(shown, sprite);
                TokenQuads.Register(type, level, sprite);
                return sprite;
            }
            Log.Warning($"Wasn't able to find sprite for token {key}, loading default one.");
        }
        catch (OperationCanceledException)
        {
            return null;
        }
        catch (Exception)
        {
            Log.Warning($"Wasn't able to find sprite for token {key}, loading default one (from catch).");
        }
        return await LoadDebugIcon();
    }

    /// <summary>Whether the token's own picture has been loaded. The fallback picture does not count.</summary>
    public static bool IsIconLoaded(TokenType type, int level) => SpritesDictionary.ContainsKey(ShownAs(type, level));

    public static Task<bool> IsIconDownloaded(TokenType type, int level)
    {
        var shown = ShownAs(type, level);
        return Assets.DownloadManager.IsDownloaded(TokenInfo.IconKeyOf(shown.Type, shown.Level));
    }

    /// <summary>Returns the token's picture if it ships with the game, otherwise null. Nothing is drawn or downloaded for it.</summary>
    public static Sprite? ShippedIcon(TokenType type, int level)
    {
        var shown = ShownAs(type, level);
        return Resources.Load<Sprite>(TokenInfo.IconKeyOf(shown.Type, shown.Level));
    }

    public static Task<Sprite?> LoadDebugIcon() => Assets.LoadAsync<Sprite>(TokenInfo.IconKeyOf(TokenType.Unavailable, 1));

    public static Task PreloadAnimation(TokenType _, string key, CancellationToken cancellationToken) => GetAnimationTemplate(_, key, cancellationToken);

    public static async Task<SceneObject?> GetAnimationTemplate(TokenType _, string key, CancellationToken cancellationToken)
    {
        if (!AnimationsDictionary.ContainsKey(key) && await LoadSceneObject(key, cancellationToken) is { } template)
            AnimationsDictionary.TryAdd(key, template);
        return AnimationsDictionary.GetValueOrDefault(key);
    }

    /// <summary>Loads a template by its key. Null when there is none, as for the animations of most chains, which show a picture instead.</summary>
    public static async Task<SceneObject?> LoadSceneObject(string key, CancellationToken cancellationToken)
    {
        try
        {
            return await Assets.LoadAsync<SceneObject>(key, cancellationToken: cancellationToken);
        }
        catch (Exception)
        {
            return null;
        }
    }

    private static (TokenType Type, int Level) ShownAs(TokenType type, int level) =>
        GameConfig.TokenReplacementConfig.TryGetValue(type, level, out var other) ? (other.Type, other.Level) : (type, level);

    private static IEnumerable<T> LevelsOf<T>(TokenType type) => TokensConfig.FindLevelsConfig(type)?.Levels.OfType<T>() ?? [];
    private static bool HasLevelOf<T>(TokenType type) => LevelsOf<T>(type).Any();

    private static TValue Remember<TKey, TValue>(Dictionary<TKey, TValue> answers, TKey key, Func<TKey, TValue> find) where TKey : notnull =>
        answers.TryGetValue(key, out var answer) ? answer : answers[key] = find(key);
}
