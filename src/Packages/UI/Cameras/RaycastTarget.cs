namespace Velmoran.UI;

/// <summary>Physics3D follows a ray from the camera, as long as the camera sees; Physics2D looks at a point.</summary>
public enum RaycastType
{
    Physics3D = 0,
    Physics2D = 1,
}

/// <summary>The layers that a camera touches in one way.</summary>
public struct RaycastTarget
{
    public RaycastType RaycastType;
    public int LayerMask;
}
