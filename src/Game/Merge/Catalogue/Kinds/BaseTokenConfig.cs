namespace Lumora.Merge;

/// <summary>The settings of one level of one chain. Each kind of token has a class of its own below this one.</summary>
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
    /// <summary>Whether a video can free the token from a bubble.</summary>
    public virtual bool BubbleAdsRemove => false;
    /// <summary>The chance that this merge result brings a bubble when one of the merged tokens came out of a bubble, from 0 to 1.</summary>
    public virtual float SmartBubbleChance => 0;
    /// <summary>The price in the shop, in gems.</summary>
    public virtual int StorePrice => 0;
    /// <summary>The generator that the token comes from, if any.</summary>
    public virtual BaseTokenData? Parent => null;

    /// <summary>Takes back what the player was paid for selling the token. False when that is not possible, and the token stays sold.</summary>
    public virtual bool TryApplyUndo() => false;

    /// <summary>Creates the saved state with which a new token starts, or null for kinds of token that have none.</summary>
    /// <param name="customData">A value that only some kinds of token read. Their own settings say what it means.</param>
    public virtual BaseTokenModifier? GetModifier(string? customData) => null;

    public virtual string ToolTip() => "";
    public virtual string Description() => "";

    /// <summary>Creates a new token that is not on any cell yet.</summary>
    public TokenData CreateData(string? customData = null)
    {
        var token = new TokenData { Type = _type, Level = _level, DisplayName = _name };
        if (GetModifier(customData) is { } modifier)
            token.PushModifier(modifier);
        return token;
    }
}
