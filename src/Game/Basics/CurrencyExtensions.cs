using Lumora.Shop;

namespace Lumora;

public static class CurrencyExtensions
{
    public static Sprite Sprite(this Currency currency) => PurchaseConfig.GetCurrencySprite(currency);
    public static Color OutlineColor(this Currency currency) => PurchaseConfig.GetCurrencyOutlineColor(currency);
}
