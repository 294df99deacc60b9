namespace Engine;

/// <summary>Tells which of two components comes later when the trees of all scenes are read from top to bottom.</summary>
internal static class TreeOrder
{
    public static int Compare(Component a, Component b)
    {
        var (upA, upB) = (a.Object, b.Object);
        if (ReferenceEquals(upA, upB))
            return IndexOf(upA.Components, a) - IndexOf(upB.Components, b);

        var (depthA, depthB) = (DepthOf(upA), DepthOf(upB));
        for (var i = depthA; i > depthB; i--)
            upA = upA.Parent!;
        for (var i = depthB; i > depthA; i--)
            upB = upB.Parent!;
        // When one object lies below the other, the child comes after its parent.
        if (ReferenceEquals(upA, upB))
            return depthA - depthB;

        while (!ReferenceEquals(upA.Parent, upB.Parent))
            (upA, upB) = (upA.Parent!, upB.Parent!);
        return upA.Parent is null && !ReferenceEquals(upA.Scene, upB.Scene)
            ? IndexOf(Scene.All, upA.Scene!) - IndexOf(Scene.All, upB.Scene!)
            : upA.SiblingIndex - upB.SiblingIndex;
    }

    private static int DepthOf(SceneObject o)
    {
        var depth = 0;
        for (var at = o.Parent; at is not null; at = at.Parent)
            depth++;
        return depth;
    }

    private static int IndexOf<T>(IReadOnlyList<T> list, T item) where T : class
    {
        for (var i = 0; i < list.Count; i++)
            if (ReferenceEquals(list[i], item))
                return i;
        return -1;
    }
}
