using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>Draws a picture that its collection knows by name.</summary>
public abstract class FlatBaseSprite : Renderer
{
    /// <summary>Colours and sizes that differ by less than this count as equal, because the difference is not visible.</summary>
    private const float Slack = 1e-5f;

    [Stored] private FlatSpriteCollectionData? _collection;
    [Stored] private string _spriteName = "";
    [Stored] private Color _color = Color.White;

    private readonly Mesh _mesh = new();
    private FlatSpriteDefinition? _current;
    private bool _isBuilt;

    /// <summary>The picture to draw. Null without a collection, or while that has no sprite of the name.</summary>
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

    /// <summary>Shows another sprite of the collection. Returns false, with an error in the log, when there is none of that name.</summary>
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
