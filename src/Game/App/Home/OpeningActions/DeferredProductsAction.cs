using Lumora.Localization;
using Lumora.Meta;

namespace Lumora;

/// <summary>Goods that were paid for and never arrived.</summary>
public sealed class DeferredProductsAction : LetterAction
{
    /// <param name="Delivered">Takes the purchase out of the saved record that it came from.</param>
    public sealed record Goods(MailPopup.TokenReward[] Slots, MailPopup.CurrencyReward[] CurrencySlots, Action Delivered);

    /// <summary>Filled at the start, from the saved purchases.</summary>
    public static List<Goods> DeferredProducts { get; } = [];

    public override bool IsOwed => DeferredProducts.Exists(static goods => goods.Slots.Length + goods.CurrencySlots.Length > 0);

    public override MailPopup.Data WriteLetter()
    {
        Goods[] owed = [.. DeferredProducts];
        return new()
        {
            RibbonText = Texts.Popup.Mail.DeferredPurchaseRibbon,
            HeaderText = Texts.Popup.Mail.DeferredPurchaseHeader,
            MessageText = Texts.Popup.Mail.DeferredPurchaseMessage,
            TokenRewards = [.. owed.SelectMany(static goods => goods.Slots)],
            CurrencyRewards = [.. owed.SelectMany(static goods => goods.CurrencySlots)],
            Claimed = () =>
            {
                foreach (var goods in owed.Where(DeferredProducts.Remove))
                    goods.Delivered();
            },
        };
    }
}
