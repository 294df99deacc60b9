/*
 * Holds four corners, though the centre needs only BottomLeft and UpperRight.
 */
using System.Numerics;

namespace Velmoran.UI;

public record struct Corners(Vector3 UpperLeft, Vector3 UpperRight, Vector3 BottomRight, Vector3 BottomLeft)
{
    public readonly Vector3 Center => (BottomLeft + UpperRight) / 2;
}
