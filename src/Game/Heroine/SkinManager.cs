using Lumora.Data;

namespace Lumora.Heroine;

/// <summary>Finds the parts of looks in the catalogue, and says which of them the player owns or may buy.</summary>
public static class SkinManager
{
    public static void Init()
    {
        foreach (var item in SkinStorage.SkinStorages.SelectMany(static storage => storage.Items))
            item.Init();
        // A new player gets the default set together with the profile. Any other player without an outfit has lost its file.
        if (PlayerDataManager.Level > 0 && string.IsNullOrWhiteSpace(SkinDataManager.GetSkinsDataManager(SkinCategory.Suit).SelectedSkin))
            InitFirstSession();
    }

    /// <summary>Gives the default set to the player and puts it on Nola.</summary>
    public static void InitFirstSession()
    {
        DataFolder.WriteTogether();
        SkinDataManager.UseSkin(SetData(ConstantsConfig.DefaultSkinId));
    }

    public static SkinCategoryStorage? Storage(this SkinCategory category) => SkinStorage.SkinStorages.FirstOrDefault(storage => storage.Category == category);

    /// <summary>The item with the given id, or the category's default item when none has it.</summary>
    public static BaseSkinItemData? SkinData(SkinCategory category, string id) => Storage(category) is { } storage ? storage.FindItem(id) : null;

    /// <summary>The set with the given id, or the default set when none has it.</summary>
    public static SkinSetData SetData(string id) =>
        SkinStorage.SkinSetStorage.Items.FirstOrDefault(set => set.Skin == id) ?? SkinStorage.SkinSetStorage.Default;

    public static IReadOnlyList<BaseSkinItemData> GetSuits(SuitType type) => SkinStorage.WardrobeConfig.GetSuitTypeItems(type) ?? [];

    /// <summary>Makes the data for an item's card. Null for an item that is not for sale.</summary>
    public static SkinShopData? ShopData(BaseSkinItemData item) => !item.CanBePurchased ? null : new()
    {
        Skin = item.Skin,
        Category = item.Category,
        IsUnlocked = IsSkinUnlocked(item.Category, item.Skin),
        IsPurchased = IsSkinPurchased(item.Category, item.Skin),
        IsCurrent = IsSkinSelected(item.Category, item.Skin),
        IsNew = IsSkinUnlocked(item.Category, item.Skin) && IsSkinNew(item.Category, item.Skin),
        Price = item.ShopConfig.Price,
        Currency = item.ShopConfig.Currency,
        IsAd = item.ShopConfig.IsAd,
        IsFree = item.ShopConfig.IsFree,
        Factory = item.IconFactory,
        Lock = item.ProgressionLock,
    };

    public static bool IsSkinNew(SkinCategory category, string id) => SkinDataManager.IsSkinNew(category, id);
    public static bool IsSkinPurchased(SkinCategory category, string id) => SkinDataManager.IsSkinPurchased(category, id);
    public static bool IsSkinSelected(SkinCategory category, string id) => SkinDataManager.IsSkinSelected(category, id);

    /// <summary>Whether a story, a purchase or the player's level has unlocked this part of a look.</summary>
    public static bool IsSkinUnlocked(SkinCategory category, string id) =>
        SkinDataManager.IsSkinUnlocked(category, id) || SkinData(category, id) is { ProgressionLock.IsUnlocked: true };

    public static bool IsChangingHead(this SkinCategory category) => category != SkinCategory.Suit;
    public static bool IsChangingBody(this SkinCategory category) => category == SkinCategory.Suit;

    /// <summary>The whole id of a part of a look for its short name, such as "Costumes/Duck" for "Duck".</summary>
    public static string GetId(SkinCategory category, string id) => category switch
    {
        SkinCategory.Hair => "Head/Hairstyles/" + id,
        SkinCategory.Lumora => "Head/Lumora/" + id,
        SkinCategory.Nose => "Head/Noses/" + id,
        SkinCategory.Suit => "Costumes/" + id,
        SkinCategory.EyeBrows or SkinCategory.Lips or SkinCategory.SkinTone => id,
        _ => "",
    };

    /// <summary>The id in the <see cref="SkinIconStorage"/> of the picture for a part of a look.</summary>
    public static string GetIconName(SkinCategory category, string name) => category switch
    {
        SkinCategory.Hair => "Hair/",
        SkinCategory.EyeBrows => "Eyebrows/",
        SkinCategory.Lumora => "Lumora/",
        SkinCategory.Nose => "Noses/",
        SkinCategory.Suit => "Clothes/",
        _ => "",
    } + name[(name.LastIndexOf('/') + 1)..];
}
