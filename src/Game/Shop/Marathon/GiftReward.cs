/*
 * Holds the stored contents of one free gift and joins its two slot lists into a single sequence
 * for readers.
 */
namespace Lumora.Shop;

/// <summary>A gift of the marathon that costs nothing.</summary>
public sealed class GiftReward : IGift
{
    [Stored] private int _number;
    [Stored] private string _cover = "";
    [Stored] private int _availableCount;
    [Stored] private List<BundleProduct.CurrencySlot> _currencySlots = [];
    [Stored] private List<BundleProduct.Slot> _slots = [];

    public int Number => _number;
    public string Cover => _cover;
    public int AvailableCount => _availableCount;
    public List<BundleProduct.CurrencySlot> CurrencySlots => _currencySlots;
    public List<BundleProduct.Slot> Slots => _slots;

    /// <summary>
    /// Currency slots come before the others, and the lists are read only on enumeration, without a
    /// copy.
    /// </summary>
    public IEnumerable<BundleProduct.ItemSlot> GetSlots() => _currencySlots.Concat<BundleProduct.ItemSlot>(_slots);
}
