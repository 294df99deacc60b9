namespace Lumora.Heroine;

/// <summary>The catalogue of all parts of Nola's look that belong to one category, such as all hairstyles.</summary>
public sealed class SkinCategoryStorage : SettingsAsset
{
    [Stored] private SkinCategory _category;
    [Stored] private BaseSkinItemData[] _items = [];
    [Stored] private BaseSkinItemData _defaultItem = null!;

    public SkinCategory Category => _category;
    public IReadOnlyList<BaseSkinItemData> Items => _items;
    public BaseSkinItemData DefaultItem => _defaultItem;

    /// <summary>The item with the given id, or the default item when none has it.</summary>
    public BaseSkinItemData FindItem(string skin) => Array.Find(_items, item => item.Skin == skin) is { } found ? found : _defaultItem;
}
