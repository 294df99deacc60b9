namespace Lumora.Story;

/// <summary>Moves its object through a box that grows with the screen, so that the object leaves and comes back out of sight.</summary>
public sealed class AdaptableObjectScroller : BaseScroller
{
    /// <summary>The size of the box as a multiple of what the camera shows. With 0 the box stays as it is stored.</summary>
    [Stored] private float _cameraSizeRate;
    [Stored] private Bounds _bound;

    private FlatCamera? _camera;

    private FlatCamera? Camera => _camera != null ? _camera : _camera = CameraManager.GetFlatCamera(Object, false);

    protected override void OnWake() => UpdateSize();

    protected override void OnUpdate()
    {
        UpdateSize();
        Scroll(Transform, _bound.Center.AsVector2(), _bound.Extents.AsVector2());
    }

    private void UpdateSize()
    {
        if (_cameraSizeRate != 0 && Camera is { } camera)
            _bound = new(camera.Bounds.Center, camera.Bounds.Size * _cameraSizeRate);
    }
}
