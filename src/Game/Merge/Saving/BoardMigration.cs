namespace Lumora.Merge;

/// <summary>When the main board's save is fitted to the settings.</summary>
public static class BoardMigration
{
    /// <summary>While loading, before any board is on screen. A first start has a new version too: this is what locks its areas.</summary>
    public static void RunAtStart(bool isNewVersion)
    {
        MergeGrid.FixSize();
        var board = GameService.MainGameContainer.MergeDataManager;
        if (!isNewVersion && board.FitsBoardSize)
            return;
        // What leaves the board and what enters the reward queue lie in two files.
        DataFolder.WriteTogether();
        board.MigrateSecondField();
        board.MigrateGridBoxes();
        board.MigrateViewedAndUnlockedTokens();
        board.MigrateFieldSize();
        board.SaveState();
    }

    /// <summary>The locked areas may have changed. The tokens of an open board are left alone until it has closed.</summary>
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
