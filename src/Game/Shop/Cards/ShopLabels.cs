/*
 * Builds rich text that joins a number with an inline currency icon, and writes the text for free
 * when a price is zero or less.
 */
using Lumora.Events;
using Lumora.Localization;

namespace Lumora.Shop;

/// <summary>Writes amounts and prices on the shop's cards.</summary>
public static class ShopLabels
{
    public static void ShowAmount(this Text label, int amount, Currency currency)
    {
        // Event energy has its icon named after the event, so the event's id goes in front.
        var icon = currency == Currency.EventEnergy ? $"{AdditionalGridEventDataManager.EventId}_{currency}" : $"{currency}";
        label.Value = $"<s=0.8><q={icon}></s>{CurrencyExtensions.GetCurrencyAmountDisplayText(amount)}";
        label.SetOutline(PurchaseConfig.GetCurrencyOutlineColor(currency));
    }

    public static void ShowPrice(this Text label, int price, Currency currency) => label.Value = price > 0 ? $"{price}<s=0.95><q={currency}></s>" : Texts.Common.Free;
}
