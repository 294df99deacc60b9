/*
 * Names anchor points and axes. CameraAnchor takes the column from value % 3, so order matters:
 * MiddleRight, 5, gives 2, the right.
 */
namespace Velmoran.UI;

public enum Anchor
{
    LowerLeft,
    LowerCenter,
    LowerRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    UpperLeft,
    UpperCenter,
    UpperRight,
}

[Flags]
public enum Axes
{
    Horizontal = 1,
    Vertical = 2,
}
