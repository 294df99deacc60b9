namespace Engine;

/// <summary>Copies trees of scene objects without waking them. References inside of the trees lead into the copies.</summary>
internal sealed class TreeCopy
{
    private readonly Dictionary<object, object> _twins = new(ReferenceEqualityComparer.Instance);
    private readonly List<(Component From, Component To)> _components = [];
    private SceneObject? _top;

    /// <summary>Copies a tree below a parent. A copy below a template becomes part of that and never wakes.</summary>
    public static SceneObject Make(SceneObject original, SceneObject? parent) => Make([original], parent, parent is { IsTemplate: true })[0];

    public static List<SceneObject> Make(IReadOnlyList<SceneObject> originals, SceneObject? parent, bool template)
    {
        var copying = new TreeCopy();
        var copies = new List<SceneObject>(originals.Count);
        foreach (var original in originals)
            copies.Add(copying.CopyObjects(original, parent, template));
        foreach (var (from, to) in copying._components)
            StoredFields.Of(from.GetType()).Copy(from, to, copying._twins);
        return copies;
    }

    private SceneObject CopyObjects(SceneObject from, SceneObject? parent, bool template)
    {
        var copy = SceneObject.Sleeping(from, parent, template);
        _top ??= copy;
        _twins.Add(from, copy);
        _twins.Add(from.Transform, copy.Transform);
        foreach (var component in from.Components)
        {
            var twin = copy.Attach(component.GetType(), withNeeds: false);
            twin.TakeOver(component);
            _twins.Add(component, twin);
            _components.Add((component, twin));
        }
        // The copy may lie below its own original, and must not be copied with it.
        foreach (var child in from.Children)
            if (!ReferenceEquals(child, _top))
                CopyObjects(child, copy, template);
        return copy;
    }
}
