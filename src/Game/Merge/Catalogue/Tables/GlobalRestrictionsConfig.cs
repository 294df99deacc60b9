namespace Lumora.Merge;

/// <summary>Chains that are kept out of special rules.</summary>
public sealed class GlobalRestrictionsConfig : JsonSingletonConfigAsset<GlobalRestrictionsConfig>
{
    [Stored] private List<TokenType> _restrictions = [];
    [Stored] private List<TokenType> _taskSystemRestrictions = [];

    /// <summary>Passed over by pick boxes, boosters, fireworks, events and offers.</summary>
    public static List<TokenType> Restrictions => Instance._restrictions;

    public static bool IsForbiddenForTasks(TokenType type) => Instance._taskSystemRestrictions.Contains(type);
}
