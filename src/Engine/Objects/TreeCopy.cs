namespace Engine;

/// <summary>Copies a tree of scene objects, asleep, with every reference inside the tree led to its twin.</summary>
internal sealed class TreeCopy
{
    private readonly Dictionary<object, object> _twins = new(ReferenceEqualityComparer.Instance);
    private readonly List<(Component From, Component To)> _components = [];

    public static SceneObject Make(SceneObject original, SceneObject? parent) => Make(original, parent, parent is { IsTemplate: true });

    /// <param name="template">The copy belongs to no scene and never wakes, as everything below a template.</param>
    public static SceneObject Make(SceneObject original, SceneObject? parent, bool template)
    {
        var copying = new TreeCopy();
        var copy = copying.CopyObjects(original, parent, template);
        foreach (var (from, to) in copying._components)
            StoredFields.Of(from.GetType()).Copy(from, to, copying._twins);
        return copy;
    }

    private SceneObject CopyObjects(SceneObject from, SceneObject? parent, bool template)
    {
        var copy = SceneObject.Sleeping(from, parent, template);
        _twins.Add(from, copy);
        _twins.Add(from.Transform, copy.Transform);
        foreach (var component in from.Components)
        {
            var twin = copy.Attach(component.GetType(), withNeeds: false);
            twin.TakeOver(component);
            _twins.Add(component, twin);
            _components.Add((component, twin));
        }
        foreach (var child in from.Children)
            CopyObjects(child, copy, template);
        return copy;
    }
}
