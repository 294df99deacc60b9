namespace Lumora.Merge;

/// <summary>The pictures in the tooltip of a token in a web, which show that merging it with an equal token makes the next level.</summary>
public sealed class LockedModifierFlow : ModifierFlow
{
    [Stored] private List<TokenSpriteElement> _icons = [];
    [Stored] private TokenSpriteElement _resultIcon = null!;

    public override void Init(TokenData token)
    {
        _icons.ForEach(icon => icon.LoadIcon(token.Type, token.Level).Forget());
        var hasNext = TokensConfig.GetConfig(token.Type, token.Level + 1) is not null;
        _resultIcon.LoadIcon(token.Type, hasNext ? token.Level + 1 : token.Level).Forget();
    }
}
