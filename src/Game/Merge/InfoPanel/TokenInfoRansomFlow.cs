namespace Lumora.Merge;

/// <summary>The part of the info panel that shows the token for which an obstacle would leave, with a tick when the board holds it.</summary>
public sealed class TokenInfoRansomFlow : Component
{
    [Stored] private Text _title = null!;
    [Stored] private TaskCell _taskCell = null!;

    /// <summary>Shows the token that the obstacle asks for. Null hides it.</summary>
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
