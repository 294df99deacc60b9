using Lumora.Merge;

namespace Lumora.Data;

/// <summary>A condition on the free cells of the main board. The configured number stands on the left of the operator: "&lt;" 3 means four or
/// more.</summary>
public sealed class EmptyCellsTriggerData : BaseOperatorTriggerData
{
    public int CellsCount;
}

public sealed class EmptyCellsTrigger : BaseGenericFeatureTrigger<EmptyCellsTriggerData>
{
    private readonly MergeGrid? _grid;

    public EmptyCellsTrigger(EmptyCellsTriggerData data) : base(data)
    {
        var container = GameService.MainGameContainer;
        if (Compare(container.MergeDataManager.GetFreeCellsCount()) || container.GameController == null)
            return;
        _grid = container.GameController.Grid;
        _grid.StateChanged += OnStateChanged;
    }

    public override void Unsubscribe()
    {
        if (_grid is not null)
            _grid.StateChanged -= OnStateChanged;
    }

    private bool Compare(int freeCells) => UnlockIf(Data.Operator.Operator(Data.CellsCount, freeCells));

    // The grid is asked, because the save is updated after this event. A closed grid has no cells.
    private void OnStateChanged()
    {
        if (_grid!.Cells.Length > 0)
            Compare(_grid.FreeCellsCount);
    }
}
