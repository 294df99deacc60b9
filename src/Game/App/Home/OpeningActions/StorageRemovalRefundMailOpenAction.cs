/*
 * Turns the count of purchased storage cells into a letter that pays their prices back, with the
 * count itself serving as the record of the debt.
 */
using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora;

/// <summary>Refunds the cells that the player bought in the board's storage, once the larger board has replaced the storage.</summary>
public sealed class StorageRemovalRefundMailOpenAction : LetterAction
{
    public override bool IsActive => ConstantsConfig.EnableSecondField && !ConstantsConfig.EnableStorage && Board.StorageData.PurchasedCells > 0;

    private static MergeDataManager Board => GameService.MainGameContainer.MergeDataManager;

    /// <summary>
    /// The first PurchasedCells prices are summed by currency. With 3 cells at 10, 20 and 30 of one
    /// currency, the letter holds a single reward of 60.
    /// </summary>
    public override MailPopup.Data WriteLetter() => new()
    {
        RibbonText = Texts.Migration.Mail.StorageRemovedRibbon,
        HeaderText = Texts.Migration.Mail.StorageRemovedHeader,
        MessageText = Texts.Migration.Mail.StorageRemovedMessage,
        CurrencyRewards =
        [
            .. GameService.MainGameContainer.StorageConfig.OpenPrices.Take(Board.StorageData.PurchasedCells)
                .GroupBy(static price => price.Type, static (currency, prices) => new MailPopup.CurrencyReward(currency, prices.Sum(static price => price.Value))),
        ],
        Claimed = static () =>
        {
            // The zero makes IsActive false, and saving it keeps the refund from coming again
            // after a restart.
            Board.StorageData.PurchasedCells = 0;
            Board.SaveStorageData();
        },
    };
}
