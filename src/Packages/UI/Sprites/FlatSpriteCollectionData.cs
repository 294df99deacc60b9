using Engine;

namespace Velmoran.UI;

/// <summary>Pictures that belong together, such as the states of a switch, by their names.</summary>
public sealed class FlatSpriteCollectionData : SettingsAsset
{
    [Stored] private List<FlatSpriteDefinition> _sprites = [];

    public FlatSpriteDefinition? Find(string name) => _sprites.Find(s => s.Name == name);
}

/// <summary>A picture of a collection with its name.</summary>
public sealed class FlatSpriteDefinition
{
    [Stored] private string _name = "";
    [Stored] private Sprite _sprite = null!;

    public string Name => _name;
    public Sprite Sprite => _sprite;
    public Bounds GetBounds() => _sprite.Bounds;
}
