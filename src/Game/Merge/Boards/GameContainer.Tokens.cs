namespace Lumora.Merge;

// Changes that come from outside the board. They are made on the grid while the board's page is open, otherwise in its save.
public sealed partial class GameContainer
{
    private MergeGrid? OpenGrid => GameController != null && !GameController.WhileOpen.IsCancellationRequested ? GameController.Grid : null;

    /// <summary>Removes the given tokens from the board, except those in a web or under another cover, which the player cannot use.</summary>
    public void RemoveTokens(TokenType type)
    {
        if (OpenGrid is { } grid)
            grid.RemoveAll(type, includeLocked: false);
        else
            RemoveSaved(token => token.Type == type, int.MaxValue);
    }

    /// <inheritdoc cref="RemoveTokens(TokenType)"/>
    public void RemoveTokens(TokenType type, int level, int amount)
    {
        if (OpenGrid is { } grid)
            grid.RemoveAll(type, level, amount, includeLocked: false);
        else
            RemoveSaved(token => token.Type == type && token.Level == level, amount);
    }

    /// <summary>Puts a new token on a free cell, or into the reward queue when there is none.</summary>
    public void AddToken(BaseTokenConfig config)
    {
        var data = config.CreateData();
        if (OpenGrid is { } grid && grid.GetFree() is { } cell)
            grid.Spawn(cell.I, cell.J, data, showAnimation: true);
        else if (OpenGrid is null && MergeDataManager.GetFree() is { } free)
        {
            (data.I, data.J) = (free.I, free.J);
            MergeDataManager.AddToken(data);
        }
        else
            MergeRewardManager.AddReward(new(config.Type, config.Level));
    }

    /// <summary>Whether a token of the chain is on the board, in its storage or in its reward queue.</summary>
    public bool Has(TokenType type) => MergeDataManager.GetTokens().Concat(MergeDataManager.StoredTokens).Any(token => token.Type == type)
        || TaskRewardsDataManager.Rewards.Exists(reward => reward.TokenType == type);

    /// <summary>Removes all tokens of the chain from the board, and one each from its storage and its reward queue.</summary>
    public void RemoveWherever(TokenType type)
    {
        RemoveTokens(type);
        if (MergeDataManager.StoredTokens.Index().FirstOrDefault(stored => stored.Item.Type == type) is (var index, not null))
            MergeDataManager.RemoveFromStorageAt(index);
        TaskRewardsDataManager.TryRemoveReward(type);
    }

    /// <summary>Sets whether the webs over tokens of the chain can be removed. Webs that still lie in a box are included.</summary>
    public void SetWebRemovable(TokenType type, bool isRemovable)
    {
        // The holders on an open grid carry the save's own records, so they change too.
        foreach (var token in MergeDataManager.FindAll(token => token.Type == type, includeLocked: true))
            token.Modifiers.OfType<LockedTokenModifier>().FirstOrDefault()?.IsRemovable = isRemovable;
        MergeDataManager.SaveState();
    }

    private void RemoveSaved(Predicate<TokenData> isMeant, int amount)
    {
        var taken = MergeDataManager.FindAll(token => isMeant(token) && token.Modifier is not LockedTokenModifier, amount);
        MergeDataManager.SaveField([.. MergeDataManager.GetTokens().Except<TokenData>(taken, ReferenceEqualityComparer.Instance)]);
    }
}
