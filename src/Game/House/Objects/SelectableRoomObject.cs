namespace Lumora.House;

/// <summary>An object of a room that shows one of several variants. Without a variant it shows its base look: what stood there before.</summary>
public sealed class SelectableRoomObject : RoomObject
{
    /// <summary>What the object shows without a variant. If it lies beside this object and not below it, it stays while a variant moves in.</summary>
    [Stored] private SceneObject? _baseSkin;
    [Stored] private SpriteRenderer? _baseSkinSprite;
    /// <summary>Whether the base look fades out while the first variant fades in.</summary>
    [Stored] private bool _baseSkinAnim;
    [Stored] private List<SkinObject> _skinObjects = [];

    private int _skinIndex = -1;
    private Tween? _baseFade;
    private Task _dust = Task.CompletedTask;

    public IReadOnlyList<SkinObject> SkinObjects => _skinObjects;
    public override bool HasBase => _baseSkin != null && _baseSkinSprite == null;
    public bool IsDustFxPlaying => !_dust.IsCompleted;

    /// <summary>Shows the variant with this index. An index that has no variant shows the base look.</summary>
    public void SetSkin(int index)
    {
        _baseFade?.Kill(complete: true);
        _skinIndex = index;
        for (var i = 0; i < _skinObjects.Count; i++)
            _skinObjects[i].SetActive(i == index);
        if (_baseSkin != null)
            _baseSkin.SetActive(Skin(index) is null);
    }

    public void SetSkinInBackground(int index) => SetSkin(index);
    public Sprite? GetSkinIcon(int index) => _skinObjects[index].Icon;
    public SpriteRenderer? GetSprite(int skinIndex) => Skin(skinIndex)?.SpriteRenderer;
    public SpriteRenderer[]? GetAdditionalSprites(int skinIndex) => Skin(skinIndex)?.AdditionalSpriteRenderers;

    /// <summary>Plays dust over a variant, or over the base look when the variant has no picture.</summary>
    public void PlayDustFx(int index)
    {
        if ((GetSprite(index) ?? _baseSkinSprite) is { } sprite)
            (_dust = RoomDust.Play(sprite)).Forget();
    }

    public override Tween DOFade(float value, float duration, float from)
    {
        if (Skin(_skinIndex) is not { SpriteRenderer: { } target } skin || HasBase)
            return _baseSkinSprite != null ? Fade(_baseSkinSprite, value, duration, from) : new Sequence();
        if (_baseSkinAnim && _baseSkin != null && duration > 0)
            FadeBaseOut(_baseSkin, 1 - value, duration, 1 - from);
        var fade = new Sequence().Join(Fade(target, value, duration, from));
        foreach (var sprite in skin.AdditionalSpriteRenderers)
            fade.Join(Fade(sprite, value, duration, from));
        return fade.EndWith(this);
    }

    private SkinObject? Skin(int index) => _skinObjects.ElementAtOrDefault(index);

    /// <summary>Fades out the whole base look, with everything that belongs to it, such as a bare bulb.</summary>
    private void FadeBaseOut(SceneObject look, float value, float duration, float from)
    {
        _baseFade?.Kill(complete: true);
        look.Transform.Opacity = from;
        look.SetActive(true);
        _baseFade = Tween.Float(() => from, opacity => look.Transform.Opacity = opacity, value, duration).EndWith(look).OnCompleted(() =>
        {
            look.SetActive(false);
            look.Transform.Opacity = 1;
        });
    }
}
