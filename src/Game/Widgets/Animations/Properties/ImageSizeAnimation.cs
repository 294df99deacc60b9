/*
 * Sets or tweens the size of an image between two stored sizes, while PropertyAnimation stops the
 * old tween and applies the delay and the ease.
 */
namespace Lumora;

public sealed class ImageSizeParams : EasedParams
{
    [Stored] private Vector2 _size;

    public Vector2 Size => _size;
}

[Needs(typeof(Image))]
public sealed class ImageSizeAnimation : PropertyAnimation<ImageSizeParams>
{
    private Image? _image;

    public Image Image => _image != null ? _image : _image = Get<Image>()!;

    private protected override void Set(ImageSizeParams to) => Image.Size = to.Size;
    private protected override Tween MoveTo(ImageSizeParams to) => Image.DoSize(to.Size, to.Duration).BindTo(this);
}
