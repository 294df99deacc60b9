using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>Scales its object so that the picture on it fills the view, or fits inside.</summary>
public abstract class ScreenResizer : Component
{
    [EnumFlag, Stored] private Axes _axes;
    [Stored] private bool _keepAspect;
    /// <summary>Whether the whole picture stays in view. Otherwise it covers the view and is cropped.</summary>
    [Stored] private bool _minAspect;
    /// <summary>A number for each axis that is added to the computed scale.</summary>
    [Stored] private Vector2 _offset;

    private FlatCamera? _camera;
    private ScreenResolution _seen;

    /// <summary>The size of the picture in units while its object has the scale 1.</summary>
    protected abstract Vector2 PictureSize { get; }
    protected virtual bool HasAspect => true;

    public void Resize()
    {
        _camera = _camera != null ? _camera : CameraManager.GetFlatCamera(Object, false);
        if (_camera == null)
        {
            Log.Error("UI Camera is missing", this);
            return;
        }
        var before = Transform.LocalScale;
        Transform.LocalScale = Vector3.One;
        var size = PictureSize;
        if (size.X < 1e-6f || size.Y < 1e-6f)
            return;

        var scale = _camera.ScreenExtents.Size / size;
        if (_keepAspect && HasAspect)
            scale = new(_minAspect ? scale.X.Min(scale.Y) : scale.X.Max(scale.Y));
        scale += _offset;
        Transform.LocalScale = new(
            _axes.HasFlag(Axes.Horizontal) ? scale.X : before.X,
            _axes.HasFlag(Axes.Vertical) ? scale.Y : before.Y,
            1);
    }

    protected override void OnEnable() => Resize();

    protected override void OnUpdate()
    {
        if (_seen == ScreenUtility.Resolution)
            return;
        _seen = ScreenUtility.Resolution;
        Resize();
    }
}
