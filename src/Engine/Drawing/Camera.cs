using System.Numerics;

namespace Engine;

/// <summary>Draws the layers of its mask over what cameras of lesser depth have drawn. Looks along +z.</summary>
public sealed class Camera : Component
{
    [Stored] private float _depth;
    [Stored] private int _cullingMask = -1;
    [Stored] private bool _orthographic = true;
    [Stored] private float _orthographicSize = 5, _fieldOfView = 60, _near = 0.3f, _far = 1000;
    [Stored] private Rect _viewport = new(0, 0, 1, 1);
    [Stored] private Color? _background;

    public float Depth { get => _depth; set => _depth = value; }
    /// <summary>A bit for each layer that it draws.</summary>
    public int CullingMask { get => _cullingMask; set => _cullingMask = value; }
    public bool Orthographic { get => _orthographic; set => _orthographic = value; }
    /// <summary>Half of the height that it sees, in units.</summary>
    public float OrthographicSize { get => _orthographicSize; set => _orthographicSize = value; }
    public float FieldOfView { get => _fieldOfView; set => _fieldOfView = value; }
    public float Near { get => _near; set => _near = value; }
    public float Far { get => _far; set => _far = value; }
    /// <summary>The part of the screen or texture that it fills, from 0 to 1.</summary>
    public Rect Viewport { get => _viewport; set => _viewport = value; }
    /// <summary>Clears to this colour first. None keeps what lies below.</summary>
    public Color? Background { get => _background; set => _background = value; }
    public RenderTexture? Target { get; set; }
    public int PixelWidth => throw new NotImplementedException();
    public int PixelHeight => throw new NotImplementedException();
    public float Aspect => throw new NotImplementedException();

    /// <summary>All that are on, the lowest depth first.</summary>
    public static IReadOnlyList<Camera> All => throw new NotImplementedException();

    /// <summary>Draws now, also when the camera is off.</summary>
    public void Render() => throw new NotImplementedException();

    /// <summary>Screen pixels from the lower left; z is the distance before the camera.</summary>
    public Vector3 ScreenToWorld(Vector3 point) => throw new NotImplementedException();
    public Vector3 WorldToScreen(Vector3 point) => throw new NotImplementedException();
    public Vector3 ViewportToWorld(Vector3 point) => throw new NotImplementedException();
    public Vector3 WorldToViewport(Vector3 point) => throw new NotImplementedException();
    public Vector3 ScreenToViewport(Vector3 point) => throw new NotImplementedException();
    public Ray ScreenToRay(Vector2 point) => throw new NotImplementedException();
}
