using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>Sizes the camera on the same object in the pixels that screens are drawn in. A screen of any shape shows the same width.</summary>
[Needs(typeof(Camera))]
public sealed class FlatCamera : Component
{
    private const float SmallestZoom = 0.01f;

    /// <summary>The size in pixels of the screen that the pictures are drawn for. With 40 pixels in a unit it is 16 units wide.</summary>
    [Stored] private Vector2 _nativeResolution = new(640, 1136);
    /// <summary>How many pixels of the native resolution make a unit. With 0, the orthographic size holds for the native height instead.</summary>
    [Stored] private float _pixelsPerMetre = 40;
    [Stored] private float _orthographicSize;
    [Stored] private float _zoomFactor = 1;
    [Stored] private List<FlatCameraResolutionOverride> _resolutionOverrides = [];

    private Camera? _camera;

    /// <summary>The camera on the same object.</summary>
    public Camera ScreenCamera => _camera ??= Get<Camera>()!;

    /// <summary>The box that the camera sees, from the lower left of the near plane to the upper right of the far one.</summary>
    public Bounds Bounds => BoxBetween(Vector3.Zero, Vector3.One);
    public Rect Rect => Flat(Bounds);

    /// <summary>The part of the view that no notch or rounded corner covers.</summary>
    public Rect SafeAreaRect
    {
        get
        {
            var corners = ScreenUtility.SafeAreaCorners;
            return Flat(BoxBetween(corners.BottomLeft, corners.UpperRight));
        }
    }

    public float TopSafeAreaHeight => Rect.MaxY - SafeAreaRect.MaxY;
    public float BottomSafeAreHeight => MathF.Abs(Rect.Y - SafeAreaRect.Y);

    public Vector2 NativeResolution => _nativeResolution;

    /// <summary>The size of a pixel of the native resolution in units of the world.</summary>
    public float PixelSizeOrthographic =>
        !ScreenCamera.Orthographic ? 0 : _pixelsPerMetre > 0 ? 1 / _pixelsPerMetre : 2 * _orthographicSize / _nativeResolution.Y;

    /// <summary>The area of the world that the whole screen shows, in units.</summary>
    public Rect ScreenExtents
    {
        get
        {
            var (from, to) = (ScreenCamera.ScreenToWorld(Vector3.Zero), ScreenCamera.ScreenToWorld(new(Screen.Width, Screen.Height, 0)));
            return new(from.X, from.Y, to.X - from.X, to.Y - from.Y);
        }
    }

    public Vector2 WorldSize2D => Rect.Size;
    public Vector2 BottomLeftWorldPosition2D => WorldPoint(Vector3.Zero);
    public Vector2 UpperLeftWorldPosition2D => WorldPoint(Vector3.UnitY);

    /// <summary>The enlargement of the view: 2 shows half of the width.</summary>
    public float ZoomFactor
    {
        get => _zoomFactor;
        set
        {
            _zoomFactor = MathF.Max(SmallestZoom, value);
            UpdateCameraMatrix();
        }
    }

    public void UpdateCameraMatrix() => UpdateCameraMatrix(new(ScreenCamera.PixelWidth, ScreenCamera.PixelHeight));

    public void UpdateCameraMatrix(ScreenResolution resolution)
    {
        if (!ScreenCamera.Orthographic)
            return;
        ScreenCamera.WorldWidth = _nativeResolution.X * PixelSizeOrthographic / (_zoomFactor * ScaleFor(resolution));
    }

    protected override void OnWake() => UpdateCameraMatrix();

    // Follows the screen itself and not ScreenUtility.ResolutionChanged, whose handlers must find the view as it is.
    protected override void OnEnable()
    {
        Screen.Changed += UpdateCameraMatrix;
        UpdateCameraMatrix();
    }

    protected override void OnDisable() => Screen.Changed -= UpdateCameraMatrix;

    // Without a lambda, which would allocate in every frame of a zoom.
    private float ScaleFor(ScreenResolution resolution)
    {
        foreach (var special in _resolutionOverrides)
            if (special.Matches(resolution))
                return special.Scale;
        return 1;
    }

    private static Rect Flat(Bounds box) => new(box.Min.X, box.Min.Y, box.Size.X, box.Size.Y);

    private Bounds BoxBetween(Vector3 lowerLeft, Vector3 upperRight) => Bounds.FromMinMax(
        ScreenCamera.ViewportToWorld(lowerLeft with { Z = ScreenCamera.Near }), ScreenCamera.ViewportToWorld(upperRight with { Z = ScreenCamera.Far }));

    private Vector2 WorldPoint(Vector3 viewport)
    {
        var point = ScreenCamera.ViewportToWorld(viewport);
        return new(point.X, point.Y);
    }
}
