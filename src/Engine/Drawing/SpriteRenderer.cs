using System.Numerics;

namespace Engine;

public enum SpriteDrawMode { Simple, Sliced, Tiled }

/// <summary>Shows a sprite as it is, stretched between its borders, or repeated.</summary>
public sealed class SpriteRenderer : Renderer
{
    [Stored] private Sprite? _sprite;
    [Stored] private Color _color = Color.White;
    [Stored] private Vector2 _size;
    [Stored] private SpriteDrawMode _drawMode;
    [Stored] private bool _flipX, _flipY;

    private readonly Mesh _mesh = new();
    private bool _isBuilt;

    public override Bounds Bounds => LocalBounds.Transform(Transform.World);

    public Sprite? Sprite
    {
        get => _sprite == null ? null : _sprite;
        set => Set(ref _sprite, value);
    }

    public Color Color
    {
        get => _color;
        set
        {
            if (_color == value)
                return;
            _color = value;
            if (_isBuilt)
                _mesh.Paint(value);
        }
    }

    /// <summary>The size in units. It is the sprite's own size unless another one is set, and in simple mode always.</summary>
    public Vector2 Size
    {
        get => _drawMode != SpriteDrawMode.Simple && _size != default ? _size : _sprite is null ? default : _sprite.Size / _sprite.PixelsPerUnit;
        set => Set(ref _size, value);
    }

    public SpriteDrawMode DrawMode { get => _drawMode; set => Set(ref _drawMode, value); }
    public bool FlipX { get => _flipX; set => Set(ref _flipX, value); }
    public bool FlipY { get => _flipY; set => Set(ref _flipY, value); }

    // A sprite whose asset was released is null for everybody who asks, but stays on the screen until another replaces it.
    protected internal override Texture? Picture => _sprite?.Texture;

    protected internal override Mesh? Geometry
    {
        get
        {
            if (_sprite is null)
                return null;
            if (!_isBuilt)
            {
                _isBuilt = true;
                SpriteShape.Build(_mesh, _sprite, _drawMode, Size, _color, _flipX, _flipY);
            }
            return _mesh;
        }
    }

    private Bounds LocalBounds
    {
        get
        {
            if (_sprite is null)
                return default;
            var size = Size;
            var pivot = _sprite.Pivot / _sprite.Size;
            return new(new((_flipX ? pivot.X - 0.5f : 0.5f - pivot.X) * size.X, (_flipY ? pivot.Y - 0.5f : 0.5f - pivot.Y) * size.Y, 0), new(size, 0));
        }
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        _isBuilt = false;
        MarkChanged();
    }
}
