namespace Lumora.Merge;

/// <summary>Decides when the main board's save is adapted to the present settings, which may have changed its size or its locked areas.</summary>
public static class BoardMigration
{
    /// <summary>
    /// Adapts the main board's save to the settings while the game is loading. The first start counts as a new version too, which locks the areas of
    /// a new board.
    /// </summary>
    public static void RunAtStart(bool isNewVersion)
    {
        MergeGrid.FixSize();
        var board = GameService.MainGameContainer.MergeDataManager;
        if (!isNewVersion && board.FitsBoardSize)
            return;
        // What leaves the board and what enters the reward queue are in two files, which must be written together.
        DataFolder.WriteTogether();
        board.MigrateSecondField();
        board.MigrateGridBoxes();
        board.MigrateViewedAndUnlockedTokens();
        board.MigrateFieldSize();
        board.SaveState();
    }

    /// <summary>Adapts the locked areas of the main board to settings that have just arrived. An open board is adapted after it has closed.</summary>
    public static void RunAfterRemoteUpdate()
    {
        var board = GameService.MainGameContainer.GameController;
        if (board != null)
            board.Grid.Cleared -= RunAfterRemoteUpdate;
        if (board != null && !board.WhileOpen.IsCancellationRequested)
            board.Grid.Cleared += RunAfterRemoteUpdate;
        else
            GameService.MainGameContainer.MergeDataManager.MigrateGridBoxes();
    }
}
