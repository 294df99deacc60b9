using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>
/// Keeps its object at a corner, an edge or the middle of the view, inside the safe area and no further out than the widest layout. The object moves
/// when the resolution or the anchor's settings change.
/// </summary>
public sealed class CameraAnchor : Component
{
    /// <summary>How many units the view may exceed the widest layout before it counts as wider, because of rounding.</summary>
    private const float Slack = 0.001f;

    private static readonly HashSet<CameraAnchor> Anchors = [];

    /// <summary>The distance from the anchor's point in pixels of the camera. Code sets <see cref="OffsetXY"/>, which moves the object.</summary>
    public Vector2 Offset;

    [Stored] private Anchor _anchorPoint = Anchor.MiddleCenter;
    [Stored] private bool _ignoreSafeZone;
    /// <summary>How far an upper anchor stays below the top of the safe area, in units of the world.</summary>
    [Stored] private Vector2 _safeZoneOffset;

    private FlatCamera? _camera;
    private CameraAnchor? _parentAnchor;
    private bool _isPlaced;

    /// <summary>Whether a notch or a rounded corner takes a part of the screen away from the safe area.</summary>
    public static bool UseSafeZones =>
        ScreenUtility.SafeArea.Width < ScreenUtility.Resolution.Width || ScreenUtility.SafeArea.Height < ScreenUtility.Resolution.Height;

    public Vector2 SafeZoneOffset => UseSafeZones ? _safeZoneOffset : default;

    /// <summary>The camera whose own object is on the layer of this object.</summary>
    public FlatCamera? Camera => _camera != null ? _camera : _camera = CameraManager.GetFlatCamera(Object, true);

    public Anchor Anchor
    {
        get => _anchorPoint;
        set
        {
            _anchorPoint = value;
            ForceUpdateTransform();
        }
    }

    public Vector2 OffsetXY
    {
        get => Offset;
        set
        {
            Offset = value;
            ForceUpdateTransform();
        }
    }

    public float OffsetX { get => Offset.X; set => OffsetXY = Offset with { X = value }; }
    public float OffsetY { get => Offset.Y; set => OffsetXY = Offset with { Y = value }; }

    /// <summary>Starts to follow changes of the resolution. Called once, before the first scene.</summary>
    public static void Init() => ScreenUtility.ResolutionChanged += static _ =>
    {
        foreach (var anchor in Anchors.ToArray())
            anchor.ForceUpdateTransform();
    };

    public void ForceUpdateTransform()
    {
        if (Camera is not { } camera)
        {
            Log.Info("Camera null", this);
            return;
        }
        var place = PlaceIn(camera) + camera.PixelSizeOrthographic * Offset;
        if (_parentAnchor != null && UseSafeZones && !_parentAnchor._ignoreSafeZone)
            place.Y -= _parentAnchor._safeZoneOffset.Y;
        Transform.LocalPosition = new(place, Transform.LocalPosition.Z);
    }

    protected override void OnWake()
    {
        Anchors.Add(this);
        _parentAnchor = Object.Parent?.GetInParents<CameraAnchor>();
    }

    // Not in OnWake: cameras of the same scene are known only once they are enabled.
    protected override void OnEnable()
    {
        if (_isPlaced)
            return;
        _isPlaced = true;
        ForceUpdateTransform();
    }

    protected override void OnDestroy() => Anchors.Remove(this);

    private Vector2 PlaceIn(FlatCamera camera)
    {
        var (safe, cap) = (camera.SafeAreaRect, Config.MaxScreenSize);
        var view = _ignoreSafeZone ? camera.Rect : safe;
        var center = camera.Rect.Center;
        if (cap.Y > 0 && view.Height > cap.Y + Slack)
            safe = view = Rect.Around(center, new(view.Width, cap.Y - camera.TopSafeAreaHeight - camera.BottomSafeAreHeight));
        // Cuts the width only. Cutting the height too would move everything half-way into a notch at the top.
        if (cap.X > 0 && view.Width > cap.X + Slack)
            safe = view = view with { X = center.X - cap.X / 2, Width = cap.X };

        // The x keeps to the safe area also where the anchor ignores it.
        var x = ((int)_anchorPoint % 3) switch
        {
            0 => safe.X,
            1 => safe.Center.X,
            _ => safe.MaxX,
        };
        return new(x, _anchorPoint switch
        {
            >= Anchor.LowerLeft and <= Anchor.LowerRight => !_ignoreSafeZone && camera.BottomSafeAreHeight > 0 ? safe.Y : view.Y,
            >= Anchor.MiddleLeft and <= Anchor.MiddleRight => _ignoreSafeZone ? view.Center.Y : safe.Center.Y,
            >= Anchor.UpperLeft and <= Anchor.UpperRight => !_ignoreSafeZone && camera.TopSafeAreaHeight > 0 ? safe.MaxY - _safeZoneOffset.Y : view.MaxY,
            _ => throw new ArgumentOutOfRangeException(nameof(_anchorPoint)),
        });
    }
}
