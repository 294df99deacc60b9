using Lumora.Merge;

namespace Lumora.Data;

/// <summary>Looks for a token when the main board next opens, and from then on at what is spawned there.</summary>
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
    /// <summary>The further ways in which a token counts as having come.</summary>
    protected abstract void Watch(GameController board);
    protected abstract void StopWatching(GameController board);

    /// <summary>In the flow without a board there is nothing to wait for, and the trigger stays unmet.</summary>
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
