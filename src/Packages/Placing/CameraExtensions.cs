using Engine;
using Velmoran.UI;

namespace Velmoran;

public static class CameraExtensions
{
    /// <summary>Returns the box that the camera sees, from near plane to far plane. It is empty for a camera with perspective.</summary>
    public static Bounds GetBounds(this Camera camera) => camera.Orthographic && camera.OrthographicSize > 1e-6f
        ? Bounds.FromMinMax(camera.ViewportToWorld(new(0, 0, camera.Near)), camera.ViewportToWorld(new(1, 1, camera.Far)))
        : default;

    public static Tween DoZoomFactor(this FlatCamera camera, float zoom, float duration) =>
        Tween.Float(() => camera.ZoomFactor, z => camera.ZoomFactor = z, zoom, duration).EndWith(camera);
}
