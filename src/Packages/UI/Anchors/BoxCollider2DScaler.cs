using Engine;

namespace Velmoran.UI;

/// <summary>Stretches the box beside it over the view, no further than the widest layout.</summary>
[Needs(typeof(BoxCollider2D))]
public sealed class BoxCollider2DScaler : Component
{
    [EnumFlag] public Axes Axes = Axes.Horizontal | Axes.Vertical;

    private FlatCamera? _camera;
    private ScreenResolution _seen;

    public void UpdateSize()
    {
        _camera = _camera != null ? _camera : CameraManager.GetFlatCamera(Object, false);
        if (_camera == null)
        {
            Log.Error("UI Camera is missing", this);
            return;
        }
        var (view, cap, collider) = (_camera.Rect.Size, Config.MaxScreenSize, Get<BoxCollider2D>()!);
        collider.Size = new(
            Axes.HasFlag(Axes.Horizontal) ? Cut(view.X, cap.X) : collider.Size.X,
            Axes.HasFlag(Axes.Vertical) ? Cut(view.Y, cap.Y) : collider.Size.Y);
    }

    protected override void OnEnable() => UpdateSize();

    protected override void OnUpdate()
    {
        if (_seen == ScreenUtility.Resolution)
            return;
        _seen = ScreenUtility.Resolution;
        UpdateSize();
    }

    private static float Cut(float size, float cap) => cap > 0 ? size.Min(cap) : size;
}
