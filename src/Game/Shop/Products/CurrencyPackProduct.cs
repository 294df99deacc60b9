using Lumora.Data;
using Lumora.House;
using Lumora.Localization;

namespace Lumora.Shop;

/// <summary>A product with an amount of one currency.</summary>
public class CurrencyPackProduct : Product
{
    [Stored] private GameResource _resource;
    [Stored] private string _itemVfxName = "";
    [Stored] private string _name = "";
    [Stored] private string _nameKey = "";
    [Stored] private string _badgeLabel = "";
    [Stored] private string _spriteName = "";

    public Currency Currency => _resource.Currency;

    /// <summary>The amount that the pack pays. While bucks are sold for gems, their packs grow with the room.</summary>
    public int Amount => Currency == Currency.Bucks && ConstantsConfig.ReplaceBucksForDollarsWithBucksForGems
        ? Scale(_resource.Amount, GameConfig.RewardScaleConfig.GetBucksForGemsRatio(RoomManager.CurrentRoom))
        : _resource.Amount;

    public string Name => string.IsNullOrEmpty(_nameKey) ? _name : TextLocalization.GetTranslations(_nameKey);
    public override string Title => Name;
    /// <summary>The text of the card's badge, or an empty text for no badge.</summary>
    public string BadgeLabel => _badgeLabel;
    /// <summary>The key of the pack's picture among the catalogue's product icons.</summary>
    public string SpriteName => _spriteName;
    public string ItemVfxName => _itemVfxName;

    public override PurchaseDataManager.DeferredProduct GetDeferredProduct() => new() { InternalId = InternalId, CurrencySlots = [new(_resource)] };

    internal static int ScaleAdReward(int amount) => Scale(amount, GameConfig.RewardScaleConfig.GetAdRewardRatio(RoomManager.CurrentRoom));

    // The product is calculated in single precision. As doubles, 100 times 1.15f would be cut to 114.
    private static int Scale(int amount, float ratio) => (int)MathF.Floor(ratio * amount);
}
