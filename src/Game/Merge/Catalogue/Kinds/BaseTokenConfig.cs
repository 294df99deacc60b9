namespace Lumora.Merge;

/// <summary>The record of one level of one chain. Each kind of token has a class of its own below this one.</summary>
public abstract class BaseTokenConfig
{
    [Stored] private TokenCategory _category;
    [Stored] private TokenType _type;
    [Stored] private string? _name;
    [Stored] private int _level;

    public TokenCategory Category => _category;
    public TokenType Type => _type;
    public int Level => _level;

    public virtual bool CanBeSold => false;
    public virtual int SellingPrice => 0;
    public virtual Currency SellingCurrencyType => Currency.Bucks;
    /// <summary>Whether a video frees it from a bubble.</summary>
    public virtual bool BubbleAdsRemove => false;
    /// <summary>0 to 1.</summary>
    public virtual float SmartBubbleChance => 0;
    /// <summary>In gems.</summary>
    public virtual int StorePrice => 0;
    /// <summary>The generator that it comes from.</summary>
    public virtual BaseTokenData? Parent => null;

    /// <summary>Takes back what its sale paid. False leaves it sold.</summary>
    public virtual bool TryApplyUndo() => false;

    /// <summary>The state with which a new token starts.</summary>
    /// <param name="customData">Means something to some kinds only.</param>
    public virtual BaseTokenModifier? GetModifier(string? customData) => null;

    public virtual string ToolTip() => "";
    public virtual string Description() => "";

    /// <summary>A new token, not yet on any cell.</summary>
    public TokenData CreateData(string? customData = null)
    {
        var token = new TokenData { Type = _type, Level = _level, DisplayName = _name };
        if (GetModifier(customData) is { } modifier)
            token.PushModifier(modifier);
        return token;
    }
}
