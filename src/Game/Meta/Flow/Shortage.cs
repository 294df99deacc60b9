using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Meta;

/// <summary>Helps a player who cannot pay a price to get the missing currency.</summary>
public static class Shortage
{
    /// <summary>Opens the place where the currency is sold. For one that nobody sells, it explains how to earn it.</summary>
    public static void Offer(int price, Currency currency)
    {
        if (currency is Currency.Bucks or Currency.Gems)
            ShopPopup.Offer(currency, price);
        else if (currency is Currency.Energy or Currency.EventEnergy)
            GameController.OfferEnergy();
        else
            OpenFlow(price, currency);
    }

    /// <summary>Explains how to earn the currency. Gems and energy can only be bought, and are offered for sale.</summary>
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
