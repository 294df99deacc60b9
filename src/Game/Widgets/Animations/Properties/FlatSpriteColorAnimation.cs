namespace Lumora;

public sealed class FlatSpriteColorParams : ColorParams
{
    public FlatSpriteColorParams() => _duration = 0.4f;
}

/// <summary>Has the sprite to itself: a new call stops all that moves the sprite, whoever began it.</summary>
[Needs(typeof(FlatSprite))]
public sealed class FlatSpriteColorAnimation : PropertyAnimation<FlatSpriteColorParams>
{
    private FlatSprite? _sprite;

    public FlatSprite Sprite => _sprite != null ? _sprite : _sprite = Get<FlatSprite>()!;

    private protected override void Stop() => Sprite.KillTweens();
    private protected override void Set(FlatSpriteColorParams to) => Sprite.color = to.Color;
    private protected override Tween MoveTo(FlatSpriteColorParams to) => Sprite.DOColor(to.Color, to.Duration);
}
