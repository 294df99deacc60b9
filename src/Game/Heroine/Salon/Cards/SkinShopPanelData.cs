namespace Lumora.Heroine;

/// <summary>
/// The cards of one tab, by the number of their <see cref="SkinCategory"/> or <see cref="SuitType"/>. Every read of a tab makes new ones.
/// </summary>
public sealed class SkinShopPanelData : Dictionary<int, SkinShopCategoryData>
{
    public static SkinShopPanelData Salon =>
        Of(Enum.GetValues<SkinCategory>().Where(SkinManager.IsChangingHead).Select(static category => ((int)category, category.Storage()?.Items ?? [])));

    public static SkinShopPanelData Wardrobe => Of(Enum.GetValues<SuitType>().Select(static type => ((int)type, SkinManager.GetSuits(type))));

    private static SkinShopPanelData Of(IEnumerable<(int Key, IReadOnlyList<BaseSkinItemData> Items)> lists)
    {
        var data = new SkinShopPanelData();
        foreach (var (key, items) in lists)
            data[key] = new(items);
        return data;
    }
}

public sealed class SkinShopCategoryData(IEnumerable<BaseSkinItemData> items)
{
    /// <summary>The cards of the category: first the owned ones, then the unlocked, then the locked, each in the order of the catalogue.</summary>
    public List<SkinShopData> Items { get; } =
        [.. items.Select(SkinManager.ShopData).OfType<SkinShopData>().OrderBy(static card => card.IsPurchased ? 0 : card.IsUnlocked ? 1 : 2)];
}
