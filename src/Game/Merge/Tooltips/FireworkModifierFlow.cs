namespace Lumora.Merge;

/// <summary>The pictures in a firework's tooltip that show what it does to an order.</summary>
public sealed class FireworkModifierFlow : ModifierFlow
{
    [Stored] private TokenSpriteElement _fireworkIcon = null!;
    [Stored] private SerializedDictionary<TokenType, SceneObject> _flows = [];

    public override void Init(TokenData token)
    {
        _fireworkIcon.LoadIcon(token.Type, token.Level).Forget();
        foreach (var (type, outcome) in _flows)
            outcome.SetActive(type == token.Type);
    }
}
