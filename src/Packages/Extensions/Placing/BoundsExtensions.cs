using System.Numerics;
using Engine;

namespace Velmoran;

public static class BoundsExtensions
{
    /// <summary>Grown on each side; a negative side shrinks it.</summary>
    public static Bounds WithOffset(this Bounds box, Offset offset) =>
        Bounds.FromMinMax(box.Min - new Vector3(offset.Left, offset.Bottom, 0), box.Max + new Vector3(offset.Right, offset.Top, 0));
}
