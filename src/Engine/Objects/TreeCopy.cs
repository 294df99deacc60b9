namespace Engine;

/// <summary>Copies a tree of scene objects, asleep, with every reference inside the tree led to its twin.</summary>
internal static class TreeCopy
{
    public static SceneObject Make(SceneObject original, SceneObject? parent)
    {
        var twins = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        var copy = CopyObjects(original, parent, twins);
        foreach (var (from, to) in twins)
            if (from is Component component)
                StoredFields.Copy(component, to, twins);
        return copy;
    }

    private static SceneObject CopyObjects(SceneObject from, SceneObject? parent, Dictionary<object, object> twins)
    {
        var copy = SceneObject.Sleeping(from, parent, parent is { IsTemplate: true });
        twins[from] = copy;
        twins[from.Transform] = copy.Transform;
        foreach (var component in from.Components)
            twins[component] = copy.Attach(component.GetType(), withNeeds: false);
        foreach (var child in from.Children)
            CopyObjects(child, copy, twins);
        return copy;
    }
}
