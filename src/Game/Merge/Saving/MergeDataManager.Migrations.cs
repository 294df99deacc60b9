using Lumora.Data;

namespace Lumora.Merge;

// Fits a save to the size and the locked areas that the settings give now. None of this touches a board on screen.
public sealed partial class MergeDataManager
{
    private static int Columns => MergeGrid.CurrentGridWidth;
    private static int Rows => MergeGrid.CurrentGridHeight;

    public bool FitsBoardSize => MergeLocks.Width == Columns && MergeLocks.Length == Columns * Rows;

    /// <summary>Removes tokens that lie outside the board, and puts the first tokens on a lower half that is new. Does not save.</summary>
    public void MigrateSecondField()
    {
        var outside = Data.Tokens.Where(static token => token.I >= Columns || token.J >= Rows).ToList();
        var lost = outside.RemoveAll(token => IsLocked(token) || IsCovered(token) || token.Modifier is BubbleTokenModifier);
        outside.ForEach(QueueAsReward);
        Data.Tokens = [.. Data.Tokens.Where(static token => token.I < Columns && token.J < Rows)];
        if (lost > 0)
            Log.Info($"[Board] {lost} tokens lay outside the board, could not become rewards and were dropped.");

        if (MergeLocks.Length < Columns * Rows)
        {
            var old = MergeLocks;
            Data.GridLocks = LocksOn(TokensConfig.Lockers.SelectMany(static area => area.Cells).Where(cell => !old.Contains(cell.I, cell.J) || old[cell.I, cell.J]));
            if (MergeGrid.HasSecondField)
                AddMissing(_initialFieldProvider.GetInitialLevel().Where(static token => token.J >= MergeGrid.MinGridHeight));
        }
        // When the lower half has taken the place of the storage, the stored tokens must not be lost.
        if (!MergeGrid.HasSecondField || ConstantsConfig.EnableStorage)
            return;
        foreach (var token in StoredTokens)
            QueueAsReward(token);
        StorageData.Tokens.Clear();
    }

    /// <summary>
    /// Locks those areas of the board that the player has not touched, and resets everything that is still covered there to the first layout.
    /// </summary>
    public void MigrateGridBoxes()
    {
        if (IsEventManager)
            return;
        FixGridLocks();
        FixLockedTokens();
        Save();
    }

    /// <summary>Removes levels from the lists of seen and owned tokens that no longer exist in the catalogue. Does not save.</summary>
    public void MigrateViewedAndUnlockedTokens()
    {
        foreach (var chain in Data.TokenUnlockData)
        {
            var highest = TokensConfig.GetMaxLevel(chain.Type);
            chain.ViewedLevels.RemoveWhere(level => level > highest);
            chain.UnlockedLevels.RemoveWhere(level => level > highest);
        }
    }

    /// <summary>Puts the first tokens on cells that a larger board has gained.</summary>
    public void MigrateFieldSize()
    {
        var saved = Data.SavedGridSize;
        if (saved == (Columns, Rows))
            return;
        if (saved != (0, 0) && !MergeGrid.IsSmallField)
            AddMissing(TokensConfig.InitialLevel.GetLevel().Where(token => token.I >= saved.I || token.J >= saved.J));
        Data.SavedGridSize = (Columns, Rows);
        Save();
    }

    /// <summary>Resets the board to its first layout with all areas locked, for the lessons at the beginning. Does not save.</summary>
    public void SetInitialLevel()
    {
        Data.Tokens = [.. _initialFieldProvider.GetInitialLevel().Where(IsOnBoard)];
        Data.GridLocks = LocksOn(TokensConfig.Lockers.SelectMany(static area => area.Cells));
    }

    private static bool IsOnBoard(TokenData token) => (uint)token.I < Columns && (uint)token.J < Rows;
    private static bool IsCovered(TokenData token) => token.Modifier is HiddenTokenModifier or BoxedTokenModifier or LockedTokenModifier;
    private static ILookup<(int I, int J), TokenData> ByCell(TokenData[] tokens) => tokens.ToLookup(static token => (token.I, token.J));

    private static TwoDimensionalArray<bool> LocksOn(IEnumerable<(int I, int J)> cells)
    {
        var locks = new TwoDimensionalArray<bool> { Width = Columns, Array = new bool[Columns * Rows] };
        foreach (var (i, j) in cells)
            locks[i, j] = true;
        return locks;
    }

    private bool IsLocked(TokenData token) => MergeLocks.Contains(token.I, token.J) && MergeLocks[token.I, token.J];
    private void QueueAsReward(TokenData token) => _gameContainer.MergeRewardManager.AddReward(new RewardConfig.TokenConfig(token.Type, token.Level));

    private void AddMissing(IEnumerable<TokenData> tokens)
    {
        var taken = ByCell(Data.Tokens);
        Data.Tokens = [.. Data.Tokens, .. tokens.Where(token => IsOnBoard(token) && !taken.Contains((token.I, token.J)))];
    }

    // A room in which the player has freed one cell stays open.
    private void FixGridLocks()
    {
        var tokens = ByCell(Data.Tokens);
        Data.GridLocks = LocksOn(TokensConfig.Lockers
            .Where(area => !IsGridUnlocked(area.Room))
            .GroupBy(static area => area.Room, static (_, areas) => areas.SelectMany(static area => area.Cells))
            .Where(room => room.All(cell => tokens[cell].FirstOrDefault() is { } token && IsCovered(token)))
            .SelectMany(static room => room));
    }

    private void FixLockedTokens()
    {
        var layout = ByCell(_initialFieldProvider.GetInitialLevel());
        var kept = new List<TokenData>();
        foreach (var token in Data.Tokens.Where(IsOnBoard))
        {
            var (isLocked, wasWeb) = (IsLocked(token), token.Modifier is LockedTokenModifier);
            if (isLocked || IsCovered(token))
            {
                if (layout[(token.I, token.J)].FirstOrDefault() is not { } first)
                    continue;
                (token.Type, token.Level, token.DisplayName, token.Modifiers) = (first.Type, first.Level, first.DisplayName, [.. first.Modifiers]);
            }
            if (!isLocked)
                token.Modifiers.RemoveAll(m => m is HiddenTokenModifier || (wasWeb && m is BoxedTokenModifier));
            kept.Add(token);
        }
        Data.Tokens = [.. kept];
    }
}
