using System.Numerics;

namespace Velmoran.UI;

public static class TouchPoints
{
    /// <summary>Returns where the point is in the world, as the camera of the touched element sees it.</summary>
    public static Vector2 PlaceOf(this Element element, InputPoint point)
    {
        var place = element.Camera!.ScreenToWorld(new(point.Position, 0));
        return new(place.X, place.Y);
    }
}
