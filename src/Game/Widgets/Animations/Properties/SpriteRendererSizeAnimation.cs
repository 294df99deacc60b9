/*
 * Sets or tweens the size of a SpriteRenderer with the same parameter class as the image version,
 * while PropertyAnimation handles stopping, delay and ease.
 */
namespace Lumora;

[Needs(typeof(SpriteRenderer))]
public sealed class SpriteRendererSizeAnimation : PropertyAnimation<ImageSizeParams>
{
    private SpriteRenderer? _renderer;

    public SpriteRenderer Image => _renderer != null ? _renderer : _renderer = Get<SpriteRenderer>()!;

    private protected override void Set(ImageSizeParams to) => Image.Size = to.Size;
    private protected override Tween MoveTo(ImageSizeParams to) => Image.DoSize(to.Size, to.Duration).BindTo(this);
}
