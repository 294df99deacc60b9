using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>Lets the player touch what the camera beside it shows.</summary>
[Needs(typeof(Camera))]
public sealed class UICamera : Component
{
    private const int MostColliders = 10;

    /// <summary>The layers that can be touched through the camera when it has no list of <see cref="RaycastTarget"/>.</summary>
    [Stored] private int _raycastLayerMask = -1;
    /// <summary>How the camera finds what is touched when it has no list of <see cref="RaycastTarget"/>.</summary>
    [Stored] private RaycastType _raycastType = RaycastType.Physics2D;
    [Stored] private FlatCamera? _camera;
    [Stored] private RaycastTarget[] _raycastTargets = [];

    private readonly BoxCollider2D[] _collider2Ds = new BoxCollider2D[MostColliders];
    private readonly List<IControl> _found = [];
    private IControl[] _lastFound = [];

    public FlatCamera? Camera => _camera != null ? _camera : _camera = Get<FlatCamera>();
    public Engine.Camera HostCamera => Camera!.ScreenCamera;

    /// <summary>The layers that the camera draws and that can be touched. They count when it has no list of <see cref="RaycastTarget"/>.</summary>
    public int FilteredMask => _raycastLayerMask & HostCamera.CullingMask;

    /// <summary>
    /// Lets only these layers be touched through the camera from now on. A camera without a list of <see cref="RaycastTarget"/> stays as it is.
    /// </summary>
    public void AssignRaycastLayerMask(int mask)
    {
        foreach (ref var target in _raycastTargets.AsSpan())
            target.LayerMask = mask;
    }

    public void AssignRaycastLayerMask(int mask, RaycastType raycastType)
    {
        foreach (ref var target in _raycastTargets.AsSpan())
            if (target.RaycastType == raycastType)
                target.LayerMask = mask;
    }

    public void UpdateCameraMatrix() => Camera?.UpdateCameraMatrix();
    public void UpdateCameraMatrix(int width, int height) => UpdateCameraMatrix(new(width, height));
    public void UpdateCameraMatrix(ScreenResolution resolution) => Camera?.UpdateCameraMatrix(resolution);

    public RaycastResult Raycast(Vector2 screenPosition)
    {
        if (_raycastTargets.Length == 0)
            return Raycast(_raycastType, FilteredMask, screenPosition);

        var isValid = false;
        foreach (var target in _raycastTargets)
        {
            var result = Raycast(target, screenPosition);
            if (result.Controls.Length > 0)
                return result;
            isValid |= result.IsValid;
        }
        return isValid ? RaycastResult.EmptyValid : RaycastResult.Empty;
    }

    public RaycastResult Raycast(RaycastTarget target, Vector2 screenPosition) =>
        Raycast(target.RaycastType, target.LayerMask & HostCamera.CullingMask, screenPosition);

    protected override void OnEnable()
    {
        if (Camera == null)
        {
            Log.Error("[UICamera] UICamera should only be attached to a camera.", this);
            Enabled = false;
            return;
        }
        CameraManager.RegisterCamera(this);
    }

    protected override void OnDisable() => CameraManager.UnRegisterCamera(this);

    private RaycastResult Raycast(RaycastType type, int mask, Vector2 screenPosition)
    {
        var host = HostCamera;
        var isHit = type switch
        {
            RaycastType.Physics2D when host.Orthographic => FindAtPoint(host.ScreenToWorld(new(screenPosition, 0)), mask),
            RaycastType.Physics2D => FindAlong(host.ScreenToRay(screenPosition), mask, float.MaxValue),
            RaycastType.Physics3D => FindAlong(host.ScreenToRay(screenPosition), mask, host.Far - host.Near),
            _ => throw new NotImplementedException($"Raycasts of type {type}"),
        };
        return isHit ? new(TakeFound(), host.ScreenToWorld(new(screenPosition, 0)), true) : RaycastResult.Empty;
    }

    // A point looks through colliders without controls, while a ray ends at them. Both hide lower cameras.
    private bool FindAtPoint(Vector3 point, int mask)
    {
        var count = Colliders.At(new(point.X, point.Y), mask, _collider2Ds);
        for (var i = 0; i < count; i++)
            if (AddControls(_collider2Ds[i]) == Way.Ends)
                break;
        return count > 0;
    }

    private bool FindAlong(Ray ray, int mask, float length)
    {
        var hits = Colliders.Along(ray, mask, length);
        foreach (var hit in hits)
            if (AddControls(hit.Collider) != Way.GoesThrough)
                break;
        return hits.Count > 0;
    }

    private enum Way { HasNoControl, GoesThrough, Ends }

    private Way AddControls(BoxCollider2D collider)
    {
        var way = Way.HasNoControl;
        var components = collider.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not IControl control)
                continue;
            if (!_found.Contains(control))
                _found.Add(control);
            if (control is IThrough)
                way = Way.GoesThrough;
            else if (way == Way.HasNoControl)
                way = Way.Ends;
        }
        return way;
    }

    // A resting pointer finds the same in every frame and gets the same array, so that nothing is allocated.
    private IControl[] TakeFound()
    {
        if (!_found.SequenceEqual(_lastFound))
            _lastFound = [.. _found];
        _found.Clear();
        return _lastFound;
    }
}
