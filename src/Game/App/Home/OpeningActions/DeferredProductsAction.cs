using Lumora.Localization;
using Lumora.Meta;

namespace Lumora;

/// <summary>Hands over purchases that were paid for but never delivered.</summary>
public sealed class DeferredProductsAction : LetterAction
{
    /// <summary>The goods that one purchase still owes to one board.</summary>
    /// <param name="Delivered">Removes the goods from the saved record of the purchase.</param>
    public sealed record Goods(MailPopup.TokenReward[] Slots, MailPopup.CurrencyReward[] CurrencySlots, Action Delivered)
    {
        /// <summary>Whether the goods can be delivered now. Those for an event's board wait until that event runs.</summary>
        public bool CanArrive => (Slots.FirstOrDefault()?.GameId ?? CurrencySlots.FirstOrDefault()?.GameId) is { } board && MailPopup.TryCheckGameContainer(board);
    }

    /// <summary>The goods that are owed, filled at the start from the saved purchases.</summary>
    public static List<Goods> DeferredProducts { get; } = [];

    public override bool IsActive => DeferredProducts.Exists(static goods => goods.CanArrive);

    public override MailPopup.Data WriteLetter()
    {
        var owed = DeferredProducts.FindAll(static goods => goods.CanArrive);
        return new()
        {
            RibbonText = Texts.Popup.Mail.DeferredPurchaseRibbon,
            HeaderText = Texts.Popup.Mail.DeferredPurchaseHeader,
            MessageText = Texts.Popup.Mail.DeferredPurchaseMessage,
            TokenRewards = [.. owed.SelectMany(static goods => goods.Slots)],
            CurrencyRewards = [.. owed.SelectMany(static goods => goods.CurrencySlots)],
            Claimed = () =>
            {
                foreach (var goods in owed.Where(static goods => goods.CanArrive && DeferredProducts.Remove(goods)))
                    goods.Delivered();
            },
        };
    }
}
