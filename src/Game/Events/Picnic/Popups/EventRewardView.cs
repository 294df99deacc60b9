/*
 * Fills one reward element through either SetData overload. A currency gets its sprite at once,
 * marked "+5", while a token's icon loads in the returned task and its amount reads "x5". Both
 * call SetAmount first, so text and outline are set before a token's icon has loaded.
 */
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Events;

/// <summary>One token or currency in the reward of an event's level.</summary>
public sealed class EventRewardView : ListElement
{
    /// <summary>The size of a currency's icon, which makes it match the icons of tokens.</summary>
    private const float CurrencySize = 1.5f;

    [Stored] private TokenSpriteElement _tokenSprite = null!;
    [Stored] private Text _amountText = null!;
    [Stored] private FadeGroup _fadeGroup = null!;
    [Stored] private FadeGroupAnimation _fadeGroupAnimation = null!;
    [Stored] private Color32 _defaultOutline, _premiumOutline;
    [Stored] private float _iconScale = 1;

    public FadeGroup FadeGroup => _fadeGroup;
    /// <summary>
    /// SetAmount overwrites this on each SetData call, and setting it from elsewhere does not
    /// recolour the amount text.
    /// </summary>
    public Color32 OutlineColor { get; set; }

    public void SetData(Currency currency, int amount, bool isPremium)
    {
        SetAmount($"+{amount}", isPremium);
        _tokenSprite.ShowInstead(PurchaseConfig.GetCurrencySprite(currency), CurrencySize * _iconScale);
    }

    public Task SetData(TokenType type, int level, int amount, bool isPremium)
    {
        SetAmount($"x{amount}", isPremium);
        return _tokenSprite.LoadIcon(type, level, _iconScale);
    }

    public void SetFadeGroupShowAlpha(float alpha) => _fadeGroupAnimation.ShowAlpha = alpha;

    private void SetAmount(string text, bool isPremium)
    {
        OutlineColor = isPremium ? _premiumOutline : _defaultOutline;
        _amountText.Value = text;
        _amountText.SetOutline(OutlineColor);
    }
}
