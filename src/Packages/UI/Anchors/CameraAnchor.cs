using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>
/// Keeps its object at a corner, an edge or the middle of the view, inside the safe area and no further out than the
/// widest layout. It looks again when the resolution or its own settings change.
/// </summary>
public sealed class CameraAnchor : Component
{
    /// <summary>More than the cap by less than this is rounding.</summary>
    private const float Slack = 0.001f;

    private static readonly HashSet<CameraAnchor> Anchors = [];

    /// <summary>In pixels of the camera. Code sets it through the properties, which move the object too.</summary>
    public Vector2 Offset;

    [Stored] private Anchor _anchorPoint = Anchor.MiddleCenter;
    [Stored] private bool _ignoreSafeZone;
    /// <summary>In world units: how far an upper anchor stays below the top of the safe area.</summary>
    [Stored] private Vector2 _safeZoneOffset;

    private FlatCamera? _camera;
    private CameraAnchor? _parentAnchor;
    private bool _isPlaced;

    /// <summary>Whether something covers a part of the screen.</summary>
    public static bool UseSafeZones =>
        ScreenUtility.SafeArea.Width < ScreenUtility.Resolution.Width || ScreenUtility.SafeArea.Height < ScreenUtility.Resolution.Height;

    public Vector2 SafeZoneOffset => UseSafeZones ? _safeZoneOffset : default;

    /// <summary>The one on its own layer.</summary>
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

    /// <summary>One of the steps before the first scene.</summary>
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

    // Not while waking: cameras of the same scene are known only once they are enabled.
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
        // Sideways only, or a notch above would pull everything half way into it.
        if (cap.X > 0 && view.Width > cap.X + Slack)
            safe = view = view with { X = center.X - cap.X / 2, Width = cap.X };

        // Sideways the safe area always counts.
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
