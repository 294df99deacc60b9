namespace Lumora.Merge;

/// <summary>The hoop of the basketball event, which takes the balls that are thrown at it.</summary>
public sealed class BasketTokenConfig : BaseTokenConfig
{
    [Stored] private BasketParams[] _basketParams = [];

    public bool IsEatable(TokenType type, int level) => _basketParams.Any(accepted => accepted.Item.Is(type, level));

    public override BaseTokenModifier GetModifier(string? customData) => new BasketTokenModifier();
}

public sealed class BasketParams
{
    [Stored] private BaseTokenData _item = new();

    public BaseTokenData Item => _item;
}
