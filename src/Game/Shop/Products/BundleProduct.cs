/*
 * Holds what a bundle contains and turns it into the record of goods owed after a payment. The
 * lists come from settings or from the full constructor; Purchase pays out the currencies and
 * tokens, and GetSlots lists those two for display.
 */
using Lumora.Localization;

namespace Lumora.Shop;

/// <summary>A product with currencies, tokens and looks for one price.</summary>
public partial class BundleProduct : Product
{
    [Stored] private string _titleKey = "";
    [Stored] private string _title = "";
    [Stored] private List<CurrencySlot> _currencySlots = [];
    [Stored] private List<Slot> _slots = [];
    [Stored] private List<SkinSlot> _skinSlots = [];

    public BundleProduct() { }

    public BundleProduct(string id, ProductType type, float referencePrice, string title, string titleKey,
        List<CurrencySlot> currencySlots, List<Slot> slots, List<SkinSlot> skinSlots) : base(id, type, referencePrice) =>
        (_title, _titleKey, _currencySlots, _slots, _skinSlots) = (title, titleKey, currencySlots, slots, skinSlots);

    /// <summary>
    /// The key wins over the literal title, which appears only when the key is null or empty.
    /// </summary>
    public override string Title => string.IsNullOrEmpty(_titleKey) ? _title : TextLocalization.GetTranslations(_titleKey);
    public List<CurrencySlot> CurrencySlots => _currencySlots;
    public List<Slot> Slots => _slots;
    public IReadOnlyList<SkinSlot> SkinSlots => _skinSlots;

    /// <summary>The currencies of the bundle, then its tokens. Looks are not among them.</summary>
    public IEnumerable<ItemSlot> GetSlots() => _currencySlots.Concat<ItemSlot>(_slots);

    /// <summary>
    /// Unlike GetSlots, this includes the looks. Subclasses extend the result using with, so what
    /// is added here reaches their records too.
    /// </summary>
    public override PurchaseDataManager.DeferredProduct GetDeferredProduct() =>
        new() { InternalId = InternalId, CurrencySlots = _currencySlots, Slots = _slots, SkinSlots = _skinSlots };
}
