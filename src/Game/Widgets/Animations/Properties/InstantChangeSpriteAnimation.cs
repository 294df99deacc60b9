/*
 * Swaps the sprite of an image for its shown or hidden state. Each path ends in SetSprite, which
 * Show and Hide call directly and DoShow and DoHide reach through Change after a wait.
 */
namespace Lumora;

/// <summary>Replaces the picture of an image at once, such as for a lamp that is switched on.</summary>
[Needs(typeof(Image))]
public sealed class InstantChangeSpriteAnimation : BaseUiAnimation
{
    public sealed class ChangeSpriteParams
    {
        [Stored] private Sprite? _sprite;
        [Stored] private float _delay;

        public Sprite? Sprite => _sprite;
        public float Delay => _delay;
    }

    [Stored] private ChangeSpriteParams _showParams = new();
    [Stored] private ChangeSpriteParams _hideParams = new();
    [Stored] private bool _setNativeSize = true;

    private Image? _sprite;

    public Image Sprite => _sprite != null ? _sprite : _sprite = Get<Image>()!;

    /// <summary>
    /// The native size depends on the sprite, so the new one must be assigned before the size is
    /// set.
    /// </summary>
    public void SetSprite(Sprite? sprite)
    {
        Sprite.Sprite = sprite;
        if (_setNativeSize)
            Sprite.SetNativeSize();
    }

    public override void Show() => SetSprite(_showParams.Sprite);
    public override void Hide() => SetSprite(_hideParams.Sprite);
    public override Task DoShow(float delay) => Change(_showParams, delay);
    public override Task DoHide(float delay) => Change(_hideParams, delay);

    /// <summary>
    /// Nothing plays here, so the task is complete once the wait is over and the sprite is set.
    /// </summary>
    private Task Change(ChangeSpriteParams to, float delay) => After(delay + to.Delay, _ =>
    {
        SetSprite(to.Sprite);
        return Task.CompletedTask;
    });
}
