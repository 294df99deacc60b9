using System.Globalization;
using Lumora.House;
using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>The card of a chest whose price rises with each purchase.</summary>
public sealed class LootBoxShopItem : TokenCard
{
    /// <summary>Whether a chest is for sale. "Room 3" asks for three open rooms, and a condition without the word "Room" is always met.</summary>
    public static bool IsUnlocked(string? condition) => condition?.Contains("Room") != true
        || RoomManager.GetUnlockedRooms().Count() >= int.Parse(condition[(condition.LastIndexOf(' ') + 1)..], CultureInfo.InvariantCulture);

    public void Setup(int index, LootBoxShopCategoryConfig.Slot info, int purchasedTimes)
    {
        Index = index;
        ShowToken(info.Token.Type, info.Token.Level);
        var price = info.CurrencyPrice + info.PriceIncrease * purchasedTimes;
        ShowPrice(price < info.CurrencyPrice ? info.CurrencyPrice : Math.Min(price, info.MaxPrice), info.CurrencyType);
        ShowStock(TokenHelper.Name((Type, Level)), isSold: false, showsPrice: true);
    }
}
