using System.Numerics;

namespace Engine;

/// <summary>Draws the layers of its mask over what cameras of lesser depth have drawn. It looks along +z.</summary>
public sealed class Camera : Component
{
    [Stored] private float _depth;
    [Stored] private int _cullingMask = -1;
    [Stored] private bool _orthographic = true;
    [Stored] private float _orthographicSize = 5, _fieldOfView = 60, _near = 0.3f, _far = 1000;
    [Stored] private float _worldWidth;
    [Stored] private Rect _viewport = new(0, 0, 1, 1);
    [Stored] private Color? _background;

    public float Depth
    {
        get => _depth;
        set
        {
            _depth = value;
            Painter.Current.SortCameras();
        }
    }

    /// <summary>The layers that the camera draws, with a bit for each.</summary>
    public int CullingMask { get => _cullingMask; set => _cullingMask = value; }
    public bool Orthographic { get => _orthographic; set => _orthographic = value; }

    /// <summary>Half of the height that the camera sees, in units.</summary>
    public float OrthographicSize
    {
        get => _worldWidth > 0 ? _worldWidth / 2 / Aspect : _orthographicSize;
        set => (_orthographicSize, _worldWidth) = (value, 0);
    }

    /// <summary>The width that the camera sees, in units, whatever the shape of the screen. With 0, the height is fixed instead.</summary>
    public float WorldWidth { get => _worldWidth; set => _worldWidth = value; }

    /// <summary>The angle from the lower edge to the upper, in degrees, of a camera with perspective.</summary>
    public float FieldOfView { get => _fieldOfView; set => _fieldOfView = value; }
    public float Near { get => _near; set => _near = value; }
    public float Far { get => _far; set => _far = value; }
    /// <summary>The part of the screen or texture that the camera fills, from 0 to 1.</summary>
    public Rect Viewport { get => _viewport; set => _viewport = value; }
    /// <summary>The colour that fills the camera's area before it draws. Null keeps what lies below.</summary>
    public Color? Background { get => _background; set => _background = value; }
    public RenderTexture? Target { get; set; }

    public int PixelWidth => PixelArea.Width;
    public int PixelHeight => PixelArea.Height;
    public float Aspect => PixelWidth / (float)PixelHeight;

    /// <summary>All cameras that are on, the lowest depth first.</summary>
    public static IReadOnlyList<Camera> All => Painter.Current.Cameras;

    /// <summary>The area that the camera fills, in pixels of the game's area or of the texture that it draws into, from the lower left.</summary>
    internal PixelArea PixelArea
    {
        get
        {
            var (width, height) = Target == null ? (Screen.Width, Screen.Height) : (Target.Width, Target.Height);
            int left = (int)MathF.Round(_viewport.X * width), bottom = (int)MathF.Round(_viewport.Y * height);
            int right = (int)MathF.Round(_viewport.MaxX * width), top = (int)MathF.Round(_viewport.MaxY * height);
            return new(left, bottom, Math.Max(1, right - left), Math.Max(1, top - bottom));
        }
    }

    internal CameraPicture Picture { get; } = new();

    /// <summary>Draws the camera's picture at once, even when the camera is off.</summary>
    public void Render() => Painter.Current.Render(this);

    /// <summary>
    /// Counts what the camera saw last as visible in this frame, too. Call it in frames that show a texture which the camera drew before.
    /// </summary>
    public void KeepView()
    {
        if (Picture.LastDrawn > 0)
            Picture.LastDrawn = Clock.Frame;
    }

    /// <summary>Converts screen pixels from the lower left to a place in the world. The z of the point is the distance before the camera.</summary>
    public Vector3 ScreenToWorld(Vector3 point) => ViewportToWorld(ScreenToViewport(point));
    public Vector3 WorldToScreen(Vector3 point)
    {
        var (at, area) = (WorldToViewport(point), PixelArea);
        return new(area.X + at.X * area.Width, area.Y + at.Y * area.Height, at.Z);
    }

    public Vector3 ScreenToViewport(Vector3 point)
    {
        var area = PixelArea;
        return new((point.X - area.X) / area.Width, (point.Y - area.Y) / area.Height, point.Z);
    }

    public Vector3 ViewportToWorld(Vector3 point)
    {
        var half = HalfView(point.Z);
        Vector3 local = new((point.X * 2 - 1) * half.X, (point.Y * 2 - 1) * half.Y, point.Z);
        return Transform.Position + Vector3.Transform(local, Transform.Rotation);
    }

    public Vector3 WorldToViewport(Vector3 point)
    {
        var local = Vector3.Transform(point - Transform.Position, Quaternion.Inverse(Transform.Rotation));
        var half = HalfView(local.Z);
        return new((local.X / half.X + 1) / 2, (local.Y / half.Y + 1) / 2, local.Z);
    }

    public Ray ScreenToRay(Vector2 point)
    {
        var start = ScreenToWorld(new(point, _near));
        return new(start, Vector3.Normalize(ScreenToWorld(new(point, _near + 1)) - start));
    }

    /// <summary>The transform from the world into the box of -1 to 1 that the GPU draws.</summary>
    internal Matrix4x4 ViewProjection
    {
        get
        {
            var view = Matrix4x4.CreateTranslation(-Transform.Position) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Transform.Rotation));
            var half = HalfView(1);
            var range = _far - _near;
            var projection = _orthographic
                ? new Matrix4x4(1 / half.X, 0, 0, 0, 0, 1 / half.Y, 0, 0, 0, 0, 2 / range, 0, 0, 0, -(_far + _near) / range, 1)
                : new Matrix4x4(1 / half.X, 0, 0, 0, 0, 1 / half.Y, 0, 0, 0, 0, (_far + _near) / range, 1, 0, 0, -2 * _far * _near / range, 0);
            return view * projection;
        }
    }

    protected override void OnEnable() => Painter.Current.Add(this);
    protected override void OnDisable() => Painter.Current.Remove(this);

    protected override void OnDestroy()
    {
        Picture.Forget(Painter.Current);
        (Picture.List.Buffers as IDisposable)?.Dispose();
    }

    /// <summary>Half of the width and height that the camera sees at a distance.</summary>
    private Vector2 HalfView(float distance)
    {
        var height = _orthographic ? OrthographicSize : MathF.Tan(_fieldOfView * MathF.PI / 360) * distance;
        return new(height * Aspect, height);
    }
}

/// <summary>An area in whole pixels, given by its lower left corner and its size.</summary>
internal readonly record struct PixelArea(int X, int Y, int Width, int Height);
