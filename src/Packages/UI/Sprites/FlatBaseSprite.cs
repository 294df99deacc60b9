using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>Draws a picture that its collection knows by name.</summary>
public abstract class FlatBaseSprite : Renderer
{
    /// <summary>No eye tells colours or sizes apart that differ by less.</summary>
    private const float Slack = 1e-5f;

    [Stored] private FlatSpriteCollectionData? _collection;
    [Stored] private string _spriteName = "";
    [Stored] private Color _color = Color.White;

    private readonly Mesh _mesh = new();
    private FlatSpriteDefinition? _current;
    private bool _isBuilt;

    /// <summary>None without a collection, or while that has no sprite of the name.</summary>
    public FlatSpriteDefinition? CurrentSprite => _current ??= _collection == null ? null : _collection.Find(_spriteName);

    public Color color
    {
        get => _color;
        set
        {
            if (IsClose(_color, value))
                return;
            _color = value;
            Rebuild();
        }
    }

    public override Bounds Bounds => LocalBounds.Transform(Transform.World);

    protected override Texture? Picture => CurrentSprite?.Sprite.Texture;

    protected override Mesh? Geometry
    {
        get
        {
            if (CurrentSprite is not { } current)
                return null;
            if (!_isBuilt)
            {
                _isBuilt = true;
                Build(_mesh, current.Sprite);
            }
            return _mesh;
        }
    }

    protected virtual Bounds LocalBounds => CurrentSprite?.GetBounds() ?? default;

    /// <summary>False, with a line in the log, when the collection has no sprite of that name.</summary>
    public bool SetSprite(string name)
    {
        if (_collection == null || _collection.Find(name) is not { } found)
        {
            Log.Error($"There is no sprite {name} in the collection of {Name}", this);
            return false;
        }
        (_spriteName, _current) = (name, found);
        Rebuild();
        return true;
    }

    protected static bool IsClose(Vector4 a, Vector4 b) => Vector4.DistanceSquared(a, b) < Slack * Slack;

    protected abstract void Build(Mesh mesh, Sprite sprite);

    protected void Rebuild()
    {
        _isBuilt = false;
        MarkChanged();
    }
}
