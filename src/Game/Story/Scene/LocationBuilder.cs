namespace Lumora.Story;

/// <summary>Helps to lay out a backdrop: it keeps one image for each picture of its list. Another resolution of a picture replaces it.</summary>
public sealed class LocationBuilder : Component
{
    private static readonly string[] Resolutions = ["_0.1x", "_0.25x", "_0.5x"];

    [Stored] private List<Sprite> _sprites = [];

    public void Rebuild()
    {
        var images = AllBelow<Image>(inactive: false).ToList();
        foreach (var sprite in _sprites)
        {
            if (images.Find(image => Trimmed(image.Name) == Trimmed(sprite.Name)) is not { } image)
            {
                image = new SceneObject(sprite.Name, Object) { Layer = Object.Layer }.Add<Image>();
                image.Sprite = sprite;
                image.SetNativeSize();
            }
            else if (image.Sprite != sprite)
            {
                (image.Sprite, image.Object.Name) = (sprite, sprite.Name);
            }
        }
    }

    private static string Trimmed(string name) => Resolutions.Aggregate(name, static (rest, ending) => rest.Replace(ending, ""));
}
