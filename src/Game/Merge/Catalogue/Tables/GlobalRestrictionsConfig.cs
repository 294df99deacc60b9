namespace Lumora.Merge;

/// <summary>Chains that are excluded from special rules.</summary>
public sealed class GlobalRestrictionsConfig : JsonSingletonConfigAsset<GlobalRestrictionsConfig>
{
    [Stored] private List<TokenType> _restrictions = [];
    [Stored] private List<TokenType> _taskSystemRestrictions = [];

    /// <summary>The chains that pick boxes, boosters, fireworks, events and offers pass over.</summary>
    public static List<TokenType> Restrictions => Instance._restrictions;

    public static bool IsForbiddenForTasks(TokenType type) => Instance._taskSystemRestrictions.Contains(type);
}
