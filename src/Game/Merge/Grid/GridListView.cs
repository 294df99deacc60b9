namespace Lumora.Merge;

/// <summary>Scrolls a board that is taller than its frame. Fractions run from 0 at the top to 1 at the bottom.</summary>
public sealed class GridListView : VerticalListView
{
    private Tween? _scroll;

    /// <summary>Tells whether a touch at the given place in the world must not scroll the board.</summary>
    public Predicate<Vector2>? KeepsStill { get; set; }

    public bool ScrollInProgress => _scroll is { IsRunning: true };

    public bool IsInView(Vector3 position) => MathF.Abs(Transform.ToLocal(position).Y) < BoxCollider!.Size.Y / 2;

    /// <summary>Returns the place itself or, if it is scrolled out of view, the nearest one at the edge of the board.</summary>
    public Vector3 NearestInView(Vector3 position)
    {
        var (place, edge) = (Transform.ToLocal(position), BoxCollider!.Size.Y / 2);
        return Transform.ToWorld(place with { Y = place.Y.Clamp(-edge, edge) });
    }

    public void SetPosition(float fraction)
    {
        _scroll?.Kill();
        StopScrolling();
        ContainerNormalizedPosition = fraction;
    }

    public Task ScrollTo(float fraction, float duration)
    {
        _scroll?.Kill();
        StopScrolling();
        _scroll = Container.MoveLocalYTo(float.Lerp(ContainerMinPosition, ContainerMaxPosition, fraction.Clamp01()), duration).With(Eases.InOutSine);
        return _scroll.Ended(Alive).DoneWith(Alive);
    }

    public Task ScrollToTop(float duration) => ScrollTo(0, duration);
    public Task ScrollToBottom(float duration) => ScrollTo(1, duration);

    public override void OnDown(InputPoint point)
    {
        if (KeepsStill?.Invoke(this.PlaceOf(point)) != true)
            base.OnDown(point);
    }
}
