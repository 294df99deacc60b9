namespace Lumora.Shop;

/// <summary>The settings of the gifts for players who have been away.</summary>
public sealed class WelcomeBackConfig
{
    public sealed class WelcomeBackGift
    {
        [Stored] private List<BundleProduct.CurrencySlot> _currencySlots = [];
        [Stored] private List<BundleProduct.Slot> _slots = [];
        [Stored] private int _collectTimes;

        public List<BundleProduct.CurrencySlot> CurrencySlots => _currencySlots;
        public List<BundleProduct.Slot> Slots => _slots;
        /// <summary>How often one player can ever get the gift.</summary>
        public int CollectTimes => _collectTimes;

        public IEnumerable<BundleProduct.ItemSlot> GetSlots() => _currencySlots.Concat<BundleProduct.ItemSlot>(_slots);
    }

    [Stored] private SerializedDictionary<int, WelcomeBackGift> _welcomeBackGifts = [];

    /// <summary>The gifts, by the least number of whole days away, in rising order.</summary>
    public SerializedDictionary<int, WelcomeBackGift> WelcomeBackGifts => _welcomeBackGifts;
}
