namespace Lumora.House;

/// <summary>The direction in which the view moves, which is opposite to the finger's.</summary>
public enum HouseSwipeDirection { Up = 0, Right = 1, Left = 2, Down = 3 }

/// <summary>Makes one swipe of each press that moves far enough.</summary>
public sealed class HouseSwipeController : Element, IHoldable
{
    private const float SwipeDistance = 2;

    private Vector2? _downPosition;

    public event Action<HouseSwipeDirection>? Swipe;

    public void OnDown(InputPoint point) => _downPosition = this.PlaceOf(point);

    public void OnRelease(InputPoint point) => _downPosition = null;

    public void OnHold(InputPoint point)
    {
        if (_downPosition is not { } down)
            return;
        var way = this.PlaceOf(point) - down;
        var length = Vector2.Abs(way);
        if (Math.Max(length.X, length.Y) <= SwipeDistance)
            return;
        _downPosition = null;
        Swipe.Raise(length.X >= length.Y
            ? way.X < 0 ? HouseSwipeDirection.Right : HouseSwipeDirection.Left
            : way.Y < 0 ? HouseSwipeDirection.Up : HouseSwipeDirection.Down);
    }
}
