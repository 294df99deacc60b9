using Lumora.Merge;

namespace Lumora.Data;

/// <summary>Watches for a token on the main board. It searches the board when that next opens, and then checks each token that appears.</summary>
public abstract class BaseTokenTrigger<T>(T data) : BaseGenericFeatureTrigger<T>(data) where T : BaseTriggerData
{
    private GameController? _board;

    public override void Unsubscribe()
    {
        if (_board is null)
            return;
        _board.Grid.Inited -= OnGridInited;
        _board.Grid.Spawned -= Check;
        StopWatching(_board);
    }

    protected abstract bool Matches(TokenData token);
    /// <summary>Begins to watch for other ways in which the token can appear, such as a merge.</summary>
    protected abstract void Watch(GameController board);
    protected abstract void StopWatching(GameController board);

    /// <summary>Waits until the main board opens. In the flow without a board there is none, and the condition is never met.</summary>
    protected void WaitForBoard()
    {
        _board = GameService.MainGameContainer.GameController;
        if (_board != null)
            _board.Grid.Inited += OnGridInited;
    }

    protected void Check(Cell? cell) => Check(cell != null ? cell.TokenWrapper : null);
    protected void Check(TokenWrapper? holder) => UnlockIf(holder != null && holder.HasToken && Matches(holder.TokenData));

    private void OnGridInited()
    {
        var grid = _board!.Grid;
        grid.Inited -= OnGridInited;
        if (UnlockIf(grid.FindAll(Matches, 1).Count > 0))
            return;
        grid.Spawned += Check;
        Watch(_board);
    }
}
