namespace Velmoran.UI;

/// <summary>How a camera finds what is touched: Physics3D follows a ray as far as the camera sees, Physics2D looks at a point.</summary>
public enum RaycastType
{
    Physics3D = 0,
    Physics2D = 1,
}

/// <summary>A set of layers that can be touched through a camera, with the way in which the camera finds what is touched on them.</summary>
public struct RaycastTarget
{
    public RaycastType RaycastType;
    public int LayerMask;
}
