namespace Lumora.Shop;

/// <summary>One link of the gift marathon's chain, paid or free.</summary>
public interface IGift
{
    /// <summary>The gift's place in the chain, from 0.</summary>
    int Number { get; }
    string Cover { get; }
    /// <summary>How often the gift can be taken before the next one comes.</summary>
    int AvailableCount { get; }
    List<BundleProduct.CurrencySlot> CurrencySlots { get; }
    List<BundleProduct.Slot> Slots { get; }

    IEnumerable<BundleProduct.ItemSlot> GetSlots();
}
