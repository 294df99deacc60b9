using Engine;

namespace Velmoran.UI;

/// <summary>The common part of the cross-fades of images and texts.</summary>
internal static class CrossFades
{
    /// <summary>
    /// Creates a copy just in front of the original. The given action sets the copy up while it is switched off, so that it is built only once.
    /// </summary>
    public static T Begin<T>(T original, Action<T> dress) where T : Component
    {
        var o = new SceneObject("CrossFade", original.Object, active: false) { Layer = original.Object.Layer };
        o.Transform.LocalPosition = new(0, 0, -0.01f);
        var copy = o.Add<T>();
        dress(copy);
        o.SetActive(true);
        return copy;
    }

    /// <param name="covers">
    /// Whether the new picture covers the old one. It then appears quickly and the old one vanishes late: at an even pace a quarter of what lies
    /// behind would shine through half-way. Different words would only be harder to read that way.
    /// </param>
    public static Tween[] Pair(Tween appear, Tween vanish, Component copy, float delay, bool covers) =>
    [
        appear.After(delay).With(covers ? Eases.OutQuart : Eases.Linear),
        vanish.After(delay).With(covers ? Eases.InQuad : Eases.Linear).OnKilled(copy.Object.Destroy),
    ];
}
