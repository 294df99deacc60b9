namespace Lumora.House;

/// <summary>Lower prices for a video. This build places no offers, so every price is full.</summary>
public static class DiscountManager
{
    /// <summary>Answers <see cref="GetDiscount"/>.</summary>
    public static Func<RoomTaskData, bool, int, int?>? Offers { get; set; }

    /// <summary>The percent that is taken off this option of the task, or none.</summary>
    public static int? GetDiscount(RoomTaskData task, bool checkExpired, int tier) => Offers?.Invoke(task, checkExpired, tier);

    /// <param name="discount">Percent.</param>
    public static int PriceWithDiscount(int price, int discount) => (int)(price + discount / -100f * price);
}
