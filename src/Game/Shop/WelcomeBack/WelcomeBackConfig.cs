namespace Lumora.Shop;

/// <summary>Gifts for a player who has been away.</summary>
public sealed class WelcomeBackConfig
{
    public sealed class WelcomeBackGift
    {
        [Stored] private List<BundleProduct.CurrencySlot> _currencySlots = [];
        [Stored] private List<BundleProduct.Slot> _slots = [];
        [Stored] private int _collectTimes;

        public List<BundleProduct.CurrencySlot> CurrencySlots => _currencySlots;
        public List<BundleProduct.Slot> Slots => _slots;
        /// <summary>How often one player can ever get it.</summary>
        public int CollectTimes => _collectTimes;

        public IEnumerable<BundleProduct.ItemSlot> GetSlots() => _currencySlots.Concat<BundleProduct.ItemSlot>(_slots);
    }

    [Stored] private SerializedDictionary<int, WelcomeBackGift> _welcomeBackGifts = [];

    /// <summary>By the least number of whole days away, rising.</summary>
    public SerializedDictionary<int, WelcomeBackGift> WelcomeBackGifts => _welcomeBackGifts;
}
