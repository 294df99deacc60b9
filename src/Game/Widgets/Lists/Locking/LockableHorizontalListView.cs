namespace Lumora;

/// <summary>Stands still while another list of its group is dragged.</summary>
public class LockableHorizontalListView : HorizontalListView, IListViewScrollLockable
{
    private Vector2 _initialTouchPoint;

    public bool IsLockedFromGroupBlocker { get; set; }
    public float TotalDeltaTouch => MathF.Abs(TouchPosition.X - _initialTouchPoint.X);
    bool IListViewScrollLockable.IsPressed => IsPressed;

    public void RegisterLockGroup(string id) => ListViewBlocker.Register(id, this);

    public override void OnDown(InputPoint point)
    {
        base.OnDown(point);
        _initialTouchPoint = TouchPosition;
    }

    protected override void OnLateUpdate()
    {
        if (IsLockedFromGroupBlocker)
            StopScrolling();
        base.OnLateUpdate();
    }
}
