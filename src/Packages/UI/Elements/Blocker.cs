namespace Velmoran.UI;

/// <summary>
/// Keeps touches from all lower layers. It lies before everything that the camera of its layer shows and has no control itself, so that controls on
/// its own layer can still be touched.
/// </summary>
public sealed class Blocker : Element, IRecyclable
{
    private static readonly HashSet<Blocker> Shown = [];

    /// <param name="useObjectLayer">See <see cref="CameraManager.GetCamera(int, bool)"/>.</param>
    public void Show(int layer, bool useObjectLayer)
    {
        Object.Layer = layer;
        Object.SetActive(true);
        Object.SetParent(null);
        // It was switched on where it was used last, and the view may be smaller there.
        Get<BoxCollider2DScaler>()?.UpdateSize();
        if (CameraManager.GetCamera(layer, useObjectLayer) is { } camera)
            Position = camera.Transform.Position with { Z = camera.Transform.Position.Z + camera.Near + 1 };
    }

    public void Hide()
    {
        // Its next use switches it on before it sets the layer, and the layer of lessons is drawn only during a lesson.
        Object.Layer = LayerHelper.Page;
        Recycler.Release(this);
    }

    public static bool IsAnyShown => Shown.Count > 0;

    /// <summary>Whether a blocker on a higher layer keeps touches from the given one.</summary>
    internal static bool Covers(int layer)
    {
        var depth = CameraManager.GetCamera(layer, true)?.Depth;
        return Shown.Any(b => CameraManager.GetCamera(b.Object.Layer, true)?.Depth > depth);
    }

    protected override void OnEnable() => Shown.Add(this);
    protected override void OnDisable() => Shown.Remove(this);
}
