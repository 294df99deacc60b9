using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Merge;

public static class TaskExtensions
{
    /// <summary>
    /// Returns the order's wanted tokens that are on the board now. Each token on the board counts for one of them. Without a given board, the
    /// current one is searched.
    /// </summary>
    public static HashSet<TaskTargetData> FindCompletedItems(this IEnumerable<TaskTargetData> targets, GameContainer? board = null)
    {
        var tokens = (board ?? GameService.CurrentGameContainer).MergeDataManager.GetTokens();
        var reserved = new HashSet<TokenData>();
        return [.. targets.Where(target => tokens.Any(token => target.Equals(token.Type, token.Level) && CanBeDelivered(token) && reserved.Add(token)))];
    }

    private static bool CanBeDelivered(TokenData token) => token.Modifier is not (HiddenTokenModifier or LockedTokenModifier or BoxedTokenModifier
        or BubbleTokenModifier or FireworkTokenModifier or PlayerLevelLockTokenModifier or IceCubeTokenModifier);
}
