using Engine;

/// <summary>What the cross-fades of images and texts have in common.</summary>
internal static class CrossFades
{
    /// <summary>An invisible copy just in front of the original, built once, with its final look.</summary>
    public static T Begin<T>(T original, Action<T> dress) where T : Component
    {
        var o = new SceneObject("CrossFade", original.Object, active: false) { Layer = original.Object.Layer };
        o.Transform.LocalPosition = new(0, 0, -0.01f);
        var copy = o.Add<T>();
        dress(copy);
        o.SetActive(true);
        return copy;
    }

    // The new picture comes quickly and the old one goes late: at an even pace a quarter of what lies behind would
    // shine through half-way.
    public static Tween[] Pair(Tween appear, Tween vanish, Component copy, float delay) =>
    [
        appear.After(delay).With(Eases.OutQuart),
        vanish.After(delay).With(Eases.InQuad).OnKilled(copy.Object.Destroy),
    ];
}
