using Lumora.Localization;
using Lumora.Meta;

namespace Lumora;

/// <summary>Goods that were paid for and never arrived.</summary>
public sealed class DeferredProductsAction : LetterAction
{
    /// <summary>What one purchase owes to one board.</summary>
    /// <param name="Delivered">Takes them out of the saved record that they came from.</param>
    public sealed record Goods(MailPopup.TokenReward[] Slots, MailPopup.CurrencyReward[] CurrencySlots, Action Delivered)
    {
        /// <summary>Otherwise they wait for their event.</summary>
        public bool CanArrive => (Slots.FirstOrDefault()?.GameId ?? CurrencySlots.FirstOrDefault()?.GameId) is { } board && MailPopup.TryCheckGameContainer(board);
    }

    /// <summary>Filled at the start, from the saved purchases.</summary>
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
