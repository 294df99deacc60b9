namespace Lumora.Heroine;

/// <summary>Finds the parts of looks in the catalogue.</summary>
public static class SkinManager
{
    public static SkinCategoryStorage? Storage(this SkinCategory category) => SkinStorage.SkinStorages.FirstOrDefault(storage => storage.Category == category);

    /// <summary>The category's default item for an id that none has.</summary>
    public static BaseSkinItemData? SkinData(SkinCategory category, string id) => Storage(category) is { } storage ? storage.FindItem(id) : null;
}
