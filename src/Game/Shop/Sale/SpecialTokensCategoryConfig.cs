using Lumora.Merge;

namespace Lumora.Shop;

/// <summary>The settings of a category that sells the same tokens every day, each up to a limit, and perhaps currency packs.</summary>
public sealed class SpecialTokensCategoryConfig
{
    public sealed class Slot : BundleProduct.ItemSlot
    {
        [Stored] private TokenType _tokenType;
        [Stored] private int _level;
        /// <summary>Has no effect, like the custom data: a purchase gives one plain token.</summary>
        [Stored] private int _amount;
        [Stored] private string? _customData;
        [Stored] private int _cost;
        [Stored] private int _purchasesPerDay;
        [Stored] private bool _isAd;

        public TokenType TokenType => _tokenType;
        public int Level => _level;
        public override int Amount => _amount;
        public string? CustomData => _customData;
        /// <summary>The price in gems.</summary>
        public int Cost => Math.Max(0, _cost);
        public int PurchasesPerDay => _purchasesPerDay;
        public bool IsAd => _isAd;
        public bool IsFree => !_isAd && Cost == 0;

        public override Task<Sprite?> GetSpriteAsync() => TokenHelper.LoadIcon(_tokenType, _level, Game.Running);
    }

    [Stored] private List<CurrencyPackProduct> _currencySlots = [];
    [Stored] private List<Slot> _slots = [];

    public IReadOnlyList<CurrencyPackProduct> CurrencySlots => _currencySlots;
    public IReadOnlyList<Slot> Slots => _slots;
}
