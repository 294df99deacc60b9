namespace Lumora.Story;

/// <summary>The cards of one person's stories, side by side.</summary>
public sealed class EpisodeListView : LockableHorizontalListView
{
    private const float MoveTime = 0.2f;

    private Sequence? _sequence;

    /// <summary>Moves the cards to make room for one that has grown.</summary>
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
        // A movement that is still running would carry the card on from the middle.
        _sequence?.Kill(complete: true);
        Show(Items.IndexOf(card), AnchorPosition.Center);
    }

    public override void Clear()
    {
        _sequence?.Kill();
        base.Clear();
    }

    /// <summary>Moves the cards with a sideways swipe of a touchpad. The mouse wheel is left to the list of contacts.</summary>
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
