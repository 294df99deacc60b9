namespace Lumora;

/// <summary>The row of rooms on the main page. It moves with the house and cannot be scrolled by hand.</summary>
public sealed class HouseNavigationListView : HorizontalListView
{
    /// <summary>The duration of a move in seconds. It is a little longer than the items take to change their size.</summary>
    private const float MoveTime = 0.35f;

    /// <summary>The bar's end, which stands behind the last item.</summary>
    [Stored] private Transform _ending = null!;

    private Tween? _move;

    public override void Show(int index, AnchorPosition anchorPosition)
    {
        _move?.Kill();
        UpdatePositions();
        base.Show(index, anchorPosition);
    }

    /// <summary>Moves the row to an item. The goal is calculated anew at every step, because the items change their size on the way.</summary>
    public void DoShow(int index, AnchorPosition anchorPosition)
    {
        if ((uint)index >= (uint)Count)
            return;
        _move?.Kill();
        var start = Container.LocalPosition;
        _move = Tween.Progress(share =>
        {
            UpdatePositions();
            Container.LocalPosition = Vector3.Lerp(start, ContainerPositionFor(index, anchorPosition), share);
        }, MoveTime).With(Eases.InOutSine).EndWith(this);
    }

    public void UpdatePositions()
    {
        var x = LeftIndent - HalfLength;
        foreach (var item in Items)
        {
            item.LocalPosition = new(x + item.Width / 2, 0, 0);
            x += item.Width + Space;
        }
        _ending.SetLocalPositionX(x);
    }

    public override void Clear()
    {
        _move?.Kill();
        base.Clear();
    }

    public override void OnDown(InputPoint point) { }
    public override void OnScroll(Vector2 scrollDelta) { }
    protected override void OnLateUpdate() { }
}
