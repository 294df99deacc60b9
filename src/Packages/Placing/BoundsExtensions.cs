using System.Numerics;
using Engine;
using Velmoran.UI;

namespace Velmoran;

public static class BoundsExtensions
{
    /// <summary>Returns the box grown on each side. A negative side shrinks it.</summary>
    public static Bounds WithOffset(this Bounds box, Offset offset) =>
        Bounds.FromMinMax(box.Min - new Vector3(offset.Left, offset.Bottom, 0), box.Max + new Vector3(offset.Right, offset.Top, 0));

    /// <summary>Whether the boxes overlap when seen from the front. Touching edges count.</summary>
    public static bool Intersects2D(this Bounds target, Bounds other) =>
        target.Min.X <= other.Max.X && target.Max.X >= other.Min.X && target.Min.Y <= other.Max.Y && target.Max.Y >= other.Min.Y;

    /// <summary>Returns the smallest box around all of them.</summary>
    public static Bounds Encapsulate(this Bounds target, params Bounds[] others) => others.Aggregate(target, static (box, other) => box.Enclose(other));
}
