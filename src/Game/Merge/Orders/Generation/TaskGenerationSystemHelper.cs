namespace Lumora.Merge;

public static class TaskGenerationSystemHelper
{
    /// <summary>Returns the chains in the board's rotation that its free and stored generators can make, also by way of other generators.</summary>
    public static HashSet<TokenType> GetAvailableTokens(string containerId)
    {
        var available = new HashSet<TokenType>();
        if (GameService.GetGameContainer(containerId) is not { } container)
            return available;

        // Each chain is visited only once, because generators may produce each other's pieces.
        var visited = new HashSet<TokenType>();
        var board = container.MergeDataManager;
        foreach (var token in board.FindAll(static token => token.Modifier is not LockedTokenModifier).Concat(board.StoredTokens))
            AddProducts(TokensConfig.GetConfig(token.Type, token.Level) as IParentConfig);
        return available;

        void AddProducts(IParentConfig? generator)
        {
            foreach (var child in generator?.ChildItems ?? [])
            {
                var type = child.Item.Type;
                if (GlobalRestrictionsConfig.IsForbiddenForTasks(type) || !visited.Add(type))
                    continue;
                if (TokenHelper.IsParent(type))
                    AddProducts(TokensConfig.FindLevelsConfig(type)?.Levels.OfType<IParentConfig>().FirstOrDefault());
                else if (container.TaskGenerationSystem.DataManager.IsTokenInRotation(type) && TokensConfig.GetMaxLevel(type) > 0)
                    available.Add(type);
            }
        }
    }
}
