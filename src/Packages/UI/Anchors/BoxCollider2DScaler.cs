using Engine;

namespace Velmoran.UI;

/// <summary>Stretches the box beside it over the view, no further than the widest layout.</summary>
[Needs(typeof(BoxCollider2D))]
public sealed class BoxCollider2DScaler : Component
{
    [EnumFlag] public Axes Axes = Axes.Horizontal | Axes.Vertical;

    private ScreenResolution _seen;

    public void UpdateSize()
    {
        // Asked for each time: an input blocker lies now on one layer and now on another.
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
