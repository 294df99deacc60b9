namespace Lumora.Story;

/// <summary>The cards of one person, side by side.</summary>
public sealed class EpisodeListView : LockableHorizontalListView
{
    private const float MoveTime = 0.2f;

    private Sequence? _sequence;

    /// <summary>Makes room for a card that has grown.</summary>
    public void DoUpdatePositions()
    {
        _sequence?.Kill();
        _sequence = new();
        _sequence.BindTo(this);
        var x = MinX + LeftIndent;
        foreach (var item in Items)
        {
            _sequence.Join(item.Transform.MoveLocalXTo(x + item.Width / 2, MoveTime));
            x += item.Width + Space;
        }
    }

    public void Center(ListElement card)
    {
        // Or it would move on from the middle.
        _sequence?.Kill(complete: true);
        Show(Items.IndexOf(card), AnchorPosition.Center);
    }

    public override void Clear()
    {
        _sequence?.Kill();
        base.Clear();
    }

    /// <summary>The wheel belongs to the list of rows. Only a sideways swipe of a touchpad moves the cards.</summary>
    public override void OnScroll(Vector2 scrollDelta)
    {
        if (MathF.Abs(scrollDelta.X) > MathF.Abs(scrollDelta.Y))
            base.OnScroll(scrollDelta with { Y = 0 });
        else if (scrollDelta.Y != 0)
            (InputPointHandler.FindParentControl(this) as IScrollable)?.OnScroll(scrollDelta);
    }

    protected override void OnWake()
    {
        base.OnWake();
        RegisterLockGroup(PhoneListView.LockGroup);
    }
}
