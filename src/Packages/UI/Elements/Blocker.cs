namespace Velmoran.UI;

/// <summary>
/// Lies before everything that the camera of a layer shows. It carries no control and therefore keeps touches from
/// all lower layers, not from controls on its own.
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
        // It was switched on where it lay last, and there the view may be smaller.
        Get<BoxCollider2DScaler>()?.UpdateSize();
        if (CameraManager.GetCamera(layer, useObjectLayer) is { } camera)
            Position = camera.Transform.Position with { Z = camera.Transform.Position.Z + camera.Near + 1 };
    }

    public void Hide()
    {
        // It is switched on again before it has its next layer, and nothing draws a lesson's outside lessons.
        Object.Layer = LayerHelper.Page;
        Recycler.Release(this);
    }

    public static bool IsAnyShown => Shown.Count > 0;

    /// <summary>Whether one on a higher layer keeps touches from this one.</summary>
    internal static bool Covers(int layer)
    {
        var depth = CameraManager.GetCamera(layer, true)?.Depth;
        return Shown.Any(b => CameraManager.GetCamera(b.Object.Layer, true)?.Depth > depth);
    }

    protected override void OnEnable() => Shown.Add(this);
    protected override void OnDisable() => Shown.Remove(this);
}
