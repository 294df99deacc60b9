namespace Lumora;

public sealed class FlatSpriteColorParams : ColorParams
{
    public FlatSpriteColorParams() => _duration = 0.4f;
}

/// <summary>Animates the colour of the sprite beside it. Each call first stops all other animations of that sprite.</summary>
[Needs(typeof(FlatSprite))]
public sealed class FlatSpriteColorAnimation : PropertyAnimation<FlatSpriteColorParams>
{
    private FlatSprite? _sprite;

    public FlatSprite Sprite => _sprite != null ? _sprite : _sprite = Get<FlatSprite>()!;

    private protected override void Stop() => Sprite.KillTweens();
    private protected override void Set(FlatSpriteColorParams to) => Sprite.color = to.Color;
    private protected override Tween MoveTo(FlatSpriteColorParams to) => Sprite.DOColor(to.Color, to.Duration);
}
