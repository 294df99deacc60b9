namespace Lumora.Tutorials;

/// <summary>Makes copies that the player can use during a lesson, while the original stays as it is. Whoever makes a copy destroys it.</summary>
public static class TutorialUtils
{
    private const string Mark = "[Tutorial] ";

    public static T Duplicate<T>(T source) where T : Component
    {
        var copy = source.Object.Copy();
        copy.Name = Mark + source.Object.Name;
        PlaceLike(copy, source.Object);
        copy.SetLayer(LayerHelper.Tutorial, withChildren: true);
        return copy.Get<T>()!;
    }

    /// <summary>Makes an invisible copy that takes touches, with a collider as large as the original's.</summary>
    public static T DuplicateClickable<T>(SceneObject source) where T : Component, new()
    {
        var copy = new SceneObject(Mark + source.Name) { Layer = LayerHelper.Tutorial };
        PlaceLike(copy, source);
        var collider = copy.Add<BoxCollider2D>();
        if (source.Get<BoxCollider2D>() is { } original)
            (collider.Offset, collider.Size) = (original.Offset, original.Size);
        else
            Log.Warning($"[TutorialUtils] {source.Name} has no collider to copy", source);
        return copy.Add<T>();
    }

    public static BaseButton DuplicateClickable(IClickable source) => DuplicateClickable<Button>(((Component)source).Object);

    private static void PlaceLike(SceneObject copy, SceneObject source)
    {
        copy.SetParent(source.Parent);
        var (place, original) = (copy.Transform, source.Transform);
        (place.LocalPosition, place.LocalRotation, place.LocalScale) = (original.LocalPosition, original.LocalRotation, original.LocalScale);
    }
}
