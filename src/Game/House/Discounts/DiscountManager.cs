namespace Lumora.House;

/// <summary>Lower prices for a video.</summary>
public static class DiscountManager
{
    /// <param name="discount">Percent.</param>
    public static int PriceWithDiscount(int price, int discount) => (int)(price + discount / -100f * price);
}
