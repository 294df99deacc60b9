/*
 * Reads the token's type, level and count from the offer's parameters by position and passes them
 * to the base class, which stores them.
 */
using Lumora.Merge;
using Lumora.Online;

namespace Lumora.Shop;

/// <summary>Offers some boosters of one kind at a fixed price.</summary>
public sealed class PowerUpDynamicOffer(DynamicOfferData data) : TokenDynamicOffer(data)
{
    private const int TokenTypeIndex = 0, TokenLevelIndex = 1, TokensCountIndex = 2;

    public override RewardAdsPlacement AdsPlacement => RewardAdsPlacement.dynamic_offer_power_up;
    public override GamePlacement GamePlacement => GamePlacement.DynamicOffer_PowerUp;

    /// <summary>
    /// One unreadable parameter gives null, and the base class then keeps count and price at zero.
    /// The price loses its fraction: 9.9 becomes 9.
    /// </summary>
    protected override (TokenType Type, int Level, int Count, int Price)? Choose() =>
        Enum.TryParse<TokenType>(Data.TextAt(TokenTypeIndex), out var type) && Data.IntegerAt(TokenLevelIndex) is { } level && Data.IntegerAt(TokensCountIndex) is { } count
            ? (type, level, count, (int)Data.Price) : null;
}
