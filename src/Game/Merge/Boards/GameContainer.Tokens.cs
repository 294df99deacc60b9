namespace Lumora.Merge;

// Changes that come from outside the board: made on the grid while its page is open, and else in its save.
public sealed partial class GameContainer
{
    private MergeGrid? OpenGrid => GameController != null && !GameController.WhileOpen.IsCancellationRequested ? GameController.Grid : null;

    /// <summary>Only tokens that the player could use: none in a web or under any other cover.</summary>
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

    /// <summary>Also the webs that still lie in a box.</summary>
    public void SetWebRemovable(TokenType type, bool isRemovable)
    {
        // The grid's holders carry the save's own records.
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
