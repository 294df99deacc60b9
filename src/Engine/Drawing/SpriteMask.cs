namespace Engine;

/// <summary>
/// A mask that shows nothing itself. Renderers with <see cref="Renderer.Masking"/> are hidden where its sprite is more than half opaque, or are shown
/// only there, whatever their height and sorting.
/// </summary>
public sealed class SpriteMask : Renderer
{
    [Stored] private Sprite? _sprite;

    private readonly Mesh _mesh = new();

    public Sprite? Sprite
    {
        get => _sprite == null ? null : _sprite;
        set
        {
            if (ReferenceEquals(_sprite, value))
                return;
            _sprite = value;
            MarkChanged();
        }
    }

    public override Bounds Bounds => (_sprite?.Bounds ?? default).Transform(Transform.World);

    internal override DrawStep StepOf(Material material) => DrawStep.SpriteMasks;
    protected internal override Texture? Picture => _sprite?.Texture;

    protected internal override Mesh? Geometry
    {
        get
        {
            if (_sprite is null)
                return null;
            SpriteShape.Build(_mesh, _sprite, SpriteDrawMode.Simple, _sprite.Size / _sprite.PixelsPerUnit, Color32.White, false, false);
            return _mesh;
        }
    }
}
