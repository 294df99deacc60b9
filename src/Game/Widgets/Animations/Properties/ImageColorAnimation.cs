namespace Lumora;

public sealed class ImageColorParams : ColorParams;

[Needs(typeof(Image))]
public sealed class ImageColorAnimation : PropertyAnimation<ImageColorParams>
{
    /// <summary>Whether the object is activated before it shows and deactivated when it has hidden.</summary>
    [Stored] private bool _manageActivityState;

    private Image? _sprite;

    public Image Sprite => _sprite != null ? _sprite : _sprite = Get<Image>()!;

    public override void Show()
    {
        base.Show();
        Switch(true);
    }

    public override void Hide()
    {
        base.Hide();
        Switch(false);
    }

    public override Task DoShow(float delay) => After(delay, alive =>
    {
        // The running animation is stopped first, because a hide that ends by this still deactivates the object.
        Stop();
        Switch(true);
        return Move(_showParams, alive);
    });

    public override Task DoHide(float delay) => After(delay, async alive =>
    {
        await Move(_hideParams, alive);
        Switch(false);
    });

    private protected override void Set(ImageColorParams to) => Sprite.Color = to.Color;
    private protected override Tween MoveTo(ImageColorParams to) => Sprite.DOColor(to.Color, to.Duration).BindTo(this);

    private void Switch(bool isOn)
    {
        if (_manageActivityState)
            Sprite.Object.SetActive(isOn);
    }
}
