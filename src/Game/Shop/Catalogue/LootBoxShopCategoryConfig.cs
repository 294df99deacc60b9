/*
 * Holds the stored settings of one chest category, from whose slots LootBoxShopItem works out the
 * price for the number of purchases made.
 */
using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>A category of chests. Each gets more expensive with every purchase, until the prices fall back.</summary>
public sealed class LootBoxShopCategoryConfig
{
    public sealed class Slot
    {
        [Stored] private BaseTokenData _token = new();
        [Stored] private Currency _currencyType;
        [Stored] private int _currencyPrice;
        /// <summary>
        /// With a base price of 10, an increase of 5 and a maximum of 22, the card asks 10, 15, 20
        /// and then 22.
        /// </summary>
        [Stored] private int _priceIncrease;
        /// <summary>
        /// A sum that drops below the base price, as after an integer overflow, shows the base
        /// price and not this maximum.
        /// </summary>
        [Stored] private int _maxPrice;
        [Stored] private string _unlockConditions = "";

        public BaseTokenData Token => _token;
        public Currency CurrencyType => _currencyType;
        public int CurrencyPrice => _currencyPrice;
        public int PriceIncrease => _priceIncrease;
        public int MaxPrice => _maxPrice;
        public string UnlockConditions => _unlockConditions;
    }

    [Stored] private ShopCategoryType _category;
    [Stored] private int _priceResetSeconds;
    [Stored] private List<Slot> _slots = [];

    public ShopCategoryType Category => _category;
    public int PriceResetSeconds => _priceResetSeconds;
    public List<Slot> Slots => _slots;
}
