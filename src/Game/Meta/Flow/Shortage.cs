using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Meta;

/// <summary>The game's answer to a price that the player cannot pay, wherever she is asked for it.</summary>
public static class Shortage
{
    /// <summary>Leads to where the currency is sold. What nobody sells is explained.</summary>
    public static void Offer(int price, Currency currency)
    {
        if (currency is Currency.Bucks or Currency.Gems)
            ShopPopup.Offer(currency, price);
        else if (currency is Currency.Energy or Currency.EventEnergy)
            GameController.OfferEnergy();
        else
            OpenFlow(price, currency);
    }

    /// <summary>Shows how the currency is earned. Gems and energy are only sold.</summary>
    public static void Explain(int price, Currency currency)
    {
        if (currency is Currency.Gems or Currency.Energy)
            Offer(price, currency);
        else
            OpenFlow(price, currency);
    }

    private static void OpenFlow(int price, Currency currency) =>
        PopupManager.Open<FlowPopup>(new FlowPopup.Param { FlowType = currency.GetFlowType(), CurrencyLack = price - PlayerDataManager.GetQuantity(currency) }, closeLast: false);
}
