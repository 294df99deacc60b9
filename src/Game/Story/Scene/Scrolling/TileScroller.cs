namespace Lumora.Story;

/// <summary>Moves an image that repeats after its own size.</summary>
public sealed class TileScroller : BaseScroller
{
    [Stored] private Image _image = null!;

    private Vector2 _halfSize;

    protected override void OnWake() => _halfSize = _image.NativeSize * 0.5f;
    protected override void OnUpdate() => Scroll(_image.Transform, Vector2.Zero, _halfSize);
}
