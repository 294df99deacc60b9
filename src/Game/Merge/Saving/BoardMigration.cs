namespace Lumora.Merge;

/// <summary>Decides when the main board's save is fitted to the settings.</summary>
public static class BoardMigration
{
    /// <summary>Fits the save while the game is loading. A first start counts as a new version, and so gets its areas locked.</summary>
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

    /// <summary>Fits the locked areas, which the update may have changed. An open board is left alone until it has closed.</summary>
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
