namespace Lumora.Merge;

/// <summary>The token that an obstacle asks for, with a tick when the board holds it.</summary>
public sealed class TokenInfoRansomFlow : Component
{
    [Stored] private Text _title = null!;
    [Stored] private TaskCell _taskCell = null!;

    /// <summary>Shows what the obstacle asks for. Null hides everything.</summary>
    public void Set(ButtonParams? demand)
    {
        Object.SetActive(demand is not null);
        if (demand?.TargetData is not { } target)
            return;
        _title.Value = demand.Title ?? "";
        if (_taskCell.Data is null)
            _taskCell.Init(target, GameService.CurrentGameContainer.GameController!);
        else
            _taskCell.UpdateData(target);
        _taskCell.UpdateState(new[] { target }.FindCompletedItems().Count > 0);
    }
}
