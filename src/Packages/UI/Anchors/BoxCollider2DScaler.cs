using Engine;

namespace Velmoran.UI;

/// <summary>Stretches the box collider on the same object over the camera's view, at most to the size of the widest layout.</summary>
[Needs(typeof(BoxCollider2D))]
public sealed class BoxCollider2DScaler : Component
{
    [EnumFlag] public Axes Axes = Axes.Horizontal | Axes.Vertical;

    private ScreenResolution _seen;

    public void UpdateSize()
    {
        // Looked up each time, because an input blocker changes its layer.
        var camera = CameraManager.GetFlatCamera(Object, false);
        if (camera == null)
        {
            Log.Error("UI Camera is missing", this);
            return;
        }
        var (view, cap, collider) = (camera.Rect.Size, Config.MaxScreenSize, Get<BoxCollider2D>()!);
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
