/*
 * Keeps a token's selling price and takes it back from the player when the sale is undone.
 */
using Lumora.Data;

namespace Lumora.Merge;

/// <summary>The base of kinds of token that have a selling price.</summary>
public abstract class SellableTokenConfig : BaseTokenConfig
{
    [Stored] private int _sellingPrice;
    [Stored] private Currency _sellingCurrencyType;

    public override int SellingPrice => _sellingPrice;
    public override Currency SellingCurrencyType => _sellingCurrencyType;

    protected virtual Currency UndoCurrency => Currency.Bucks;

    /// <summary>
    /// A price of 0 or less needs no payment and succeeds at once; otherwise the result is that of
    /// the spending.
    /// </summary>
    public override bool TryApplyUndo() =>
        _sellingPrice < 1 || PlayerDataManager.TrySpend(_sellingPrice, UndoCurrency, GamePlacement.Merge_TokenApplyUndo, CurrencyBarUpdateType.ApplyUndo);
}
