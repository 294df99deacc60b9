/*
 * Shows one slot of the token sale and keeps its data, so that UpdateState can refresh the stock
 * and the button without a new Setup.
 */
using Lumora.Localization;

namespace Lumora.Shop;

/// <summary>A card of the token sale.</summary>
public sealed class TokenShopItem : TokenCard
{
    public TokenSlotData Data { get; private set; } = null!;

    protected override bool IsForSale => !Data.IsSold;

    public void Setup(TokenSlotData data)
    {
        (Data, Index) = (data, data.Index);
        ShowToken(data.TokenType, data.TokenLevel);
        ShowPrice(data.Price, data.CurrencyType);
        UpdateState();
    }

    /// <summary>
    /// With 5 purchases a day and 2 made, the label says 3 left.
    /// </summary>
    public void UpdateState() =>
        ShowStock(Texts.Common.Left(Data.IsSold ? 0 : PurchaseConfig.TokensSaleConfig.GetPurchasesPerDay(Index) - Data.PurchasedCount), Data.IsSold, showsPrice: !Data.IsSold);
}
