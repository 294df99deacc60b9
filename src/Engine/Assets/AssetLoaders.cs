namespace Engine;

/// <summary>Makes assets of one class from files with one ending. Where several endings fit a file, the longest decides.</summary>
public sealed record AssetLoader(Type Type, string Ending, Func<AssetFile, EngineObject?> Read)
{
    /// <summary>Whether a request for the type can be answered with files of this kind.</summary>
    internal bool Serves(Type type) =>
        type.IsAssignableFrom(Type) || type.IsAssignableTo(Type)
        || (Type == typeof(SceneObject) && (type.IsInterface || type.IsAssignableTo(typeof(Component))));
}

/// <summary>The asset loaders of this run: the engine's own, then those that the game adds.</summary>
internal sealed class AssetLoaders
{
    public readonly List<AssetLoader> All =
    [
        new(typeof(SceneObject), ".template.json", TemplateReader.Read),
        new(typeof(SkeletonData), ".skeleton.json", SkeletonReader.Read),
        new(typeof(SettingsAsset), ".json", SettingsReader.Read),
        new(typeof(Font), ".ttf", static file => Font.Open(file.Address)),
        new(typeof(Sprite), ".svg", Sprite.FromSvg),
        new(typeof(Sprite), ".still.json", Still.Read),
        new(typeof(Sprite), ".png", Sprite.FromImage),
        new(typeof(Sprite), ".jpg", Sprite.FromImage),
        new(typeof(Texture), ".svg", Sprite.TextureFromSvg),
        new(typeof(Texture), ".png", static file => Texture.FromImage(file.Bytes)),
        new(typeof(Shader), ".glsl", Shader.Read),
        new(typeof(Material), ".material.json", Material.Read),
        new(typeof(SoundClip), ".sound.json", SoundClip.Read),
        new(typeof(SoundGroup), ".sound-group.json", SoundGroup.Read),
    ];
}
