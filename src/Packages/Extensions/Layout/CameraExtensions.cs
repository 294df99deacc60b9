/*
 * Animates a flat camera's zoom, with the tween tied to that camera.
 */
using Engine;
using Velmoran.UI;

public static class CameraExtensions
{
    public static Tween DoZoomFactor(this FlatCamera camera, float zoom, float duration) =>
        Tween.Float(() => camera.ZoomFactor, z => camera.ZoomFactor = z, zoom, duration).EndWith(camera);
}
