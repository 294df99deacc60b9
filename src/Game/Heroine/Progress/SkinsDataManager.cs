/*
 * Keeps one category's record in Data, which the properties and tests read directly. The sets are
 * handed out live, so whoever adds to one must call Save afterwards for the change to last.
 */
using Lumora.Data;

namespace Lumora.Heroine;

/// <summary>
/// The saved record of one category of looks, in a file of its own. Changes go through <see cref="SkinDataManager"/>, which announces them.
/// </summary>
public sealed class SkinsDataManager(SkinCategory category) : CloudSavableDataManager<SkinCategoryData>
{
    public SkinCategory Category { get; } = category;
    /// <summary>
    /// The file's path is a hash of this key, so renaming a category would leave its saved record
    /// unfound.
    /// </summary>
    public override string NewDataKey => $"{base.NewDataKey}_{Category}";
    public override string RelativeFilePath => field ??= EncryptionUtilities.GetMD5Hash(NewDataKey);

    public string? SelectedSkin => Data.SelectedSkin;
    public bool HasNew => Data.HasNew;
    public HashSet<string> UnlockedSkins => Data.UnlockedSkins;
    public HashSet<string> PurchasedSkins => Data.PurchasedSkins;
    public HashSet<string> ViewedSkins => Data.ViewedSkins;

    public bool IsSkinNew(string id) => !ViewedSkins.Contains(id);
    public bool IsSkinUnlocked(string id) => UnlockedSkins.Contains(id);
    public bool IsSkinPurchased(string id) => PurchasedSkins.Contains(id);
    public bool IsSkinSelected(string id) => SelectedSkin == id;

    public void SetData(SkinCategoryData record)
    {
        Data = record;
        Save();
    }

    protected override SkinCategoryData Load()
    {
        var record = base.Load() ?? new();
        // A newly made record holds the enum's default category until this line sets the right
        // one.
        record.Category = Category;
        return record;
    }
}
