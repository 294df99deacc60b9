using Lumora.Data;
using Lumora.Online;

namespace Lumora.Heroine;

/// <summary>Records which looks the player owns and has seen, and which one Nola wears.</summary>
public sealed class SkinDataManager : SingletonCloudSavableDataManager<SkinDataManager, SkinSaveData>
{
    /// <summary>The records of all categories. They are made together, so that the cloud knows every one.</summary>
    private readonly Dictionary<SkinCategory, SkinsDataManager> _categories =
        Enum.GetValues<SkinCategory>().ToDictionary(static category => category, static category => new SkinsDataManager(category));

    public SkinDataManager() => LevelManager.LevelChanged += UpdateNewFlags;

    /// <summary>Raised when a look has been bought or granted, with its category, its id and where it came from.</summary>
    public static event Action<SkinCategory, string, SourceType>? Purchased;
    public static event Action<SkinCategory>? DataChanged;

    public static SkinsDataManager GetSkinsDataManager(SkinCategory category) =>
        Instance._categories.TryGetValue(category, out var manager) ? manager : Instance._categories[category] = new(category);

    public static bool IsSkinNew(SkinCategory category, string skin) => GetSkinsDataManager(category).IsSkinNew(skin);
    public static bool IsSkinUnlocked(SkinCategory category, string skin) => GetSkinsDataManager(category).IsSkinUnlocked(skin);
    public static bool IsSkinPurchased(SkinCategory category, string skin) => GetSkinsDataManager(category).IsSkinPurchased(skin);
    public static bool IsSkinSelected(SkinCategory category, string skin) => GetSkinsDataManager(category).IsSkinSelected(skin);
    public static bool HasNew(SkinCategory category) => GetSkinsDataManager(category).HasNew;

    /// <summary>
    /// Grants a look to the player, and may put it on Nola. <see cref="Purchased"/> is raised only the first time, and only with a source.
    /// </summary>
    public static void UseSkin(SkinCategory category, string skin, SourceType? source, bool useSkin = true)
    {
        var manager = GetSkinsDataManager(category);
        manager.UnlockedSkins.Add(skin);
        if (useSkin)
            manager.Data.SelectedSkin = skin;
        if (source is { } obtained && !manager.IsSkinPurchased(skin))
            Purchased.Raise(category, skin, obtained);
        manager.PurchasedSkins.Add(skin);
        manager.ViewedSkins.Add(skin);
        Changed(manager);
    }

    public static void UseSkin(SkinSetData set) => UseSkin(set.Items);

    public static void UseSkin(IEnumerable<BaseSkinItemData> items)
    {
        foreach (var item in items)
            UseSkin(item.Category, item.Skin, source: null);
    }

    /// <summary>Gives a look to the player without putting it on. <see cref="Purchased"/> is raised even when it was owned already.</summary>
    public static void Purchase(SkinCategory category, string skin, SourceType source, bool isViewed = true)
    {
        var manager = GetSkinsDataManager(category);
        manager.PurchasedSkins.Add(skin);
        manager.UnlockedSkins.Add(skin);
        if (isViewed)
            manager.ViewedSkins.Add(skin);
        Changed(manager);
        Purchased.Raise(category, skin, source);
    }

    public static void Purchase(SkinSetData set, SourceType source) => Purchase(set.Items, source);

    public static void Purchase(IEnumerable<BaseSkinItemData> items, SourceType source)
    {
        foreach (var item in items)
            Purchase(item.Category, item.Skin, source);
    }

    public static void Unlock(SkinCategory category, string skin)
    {
        GetSkinsDataManager(category).UnlockedSkins.Add(skin);
        Changed(GetSkinsDataManager(category));
    }

    public static void SkinViewed(SkinCategory category, string skin)
    {
        SkinViewedNoUpdates(category, skin);
        Changed(GetSkinsDataManager(category));
    }

    /// <summary>Marks a look as seen without announcing it. The mark is written with the category's next save.</summary>
    public static void SkinViewedNoUpdates(SkinCategory category, string skin) => GetSkinsDataManager(category).ViewedSkins.Add(skin);

    public static void MarkAsViewed(params SkinCategory[] categories)
    {
        foreach (var manager in categories.Select(GetSkinsDataManager))
        {
            manager.ViewedSkins.UnionWith(manager.UnlockedSkins);
            manager.Data.HasNew = false;
            manager.Save();
            DataChanged.Raise(manager.Category);
        }
    }

    public static void UpdateNewFlag(SkinCategory category)
    {
        var manager = GetSkinsDataManager(category);
        manager.Data.HasNew = OffersSomethingUnseen(manager);
        manager.Save();
    }

    public static SkinModificationBuilder GetCurrentSkinBuilder()
    {
        var builder = new SkinModificationBuilder();
        foreach (var category in Enum.GetValues<SkinCategory>())
            if (GetSkinsDataManager(category).SelectedSkin is var skin && !string.IsNullOrWhiteSpace(skin) && SkinManager.SkinData(category, skin) is { } item)
                item.ApplyTo(builder);
        return builder;
    }

    /// <summary>Moves the categories of an old save into files of their own.</summary>
    public static void Migrate()
    {
        if (Instance.Data.SkinCategories.Count == 0)
            return;
        foreach (var record in Instance.Data.SkinCategories)
            GetSkinsDataManager(record.Category).SetData(record);
        Instance.Data.SkinCategories.Clear();
        Instance.Save();
    }

    public static new void ResetAndSave()
    {
        InstanceResetAndSave();
        foreach (var manager in Instance._categories.Values)
            manager.SetData(new() { Category = manager.Category });
    }

    protected override SkinSaveData? Load()
    {
        var record = base.Load();
        UpdateNewFlags();
        return record;
    }

    private void UpdateNewFlags()
    {
        foreach (var manager in _categories.Values)
            if (manager.HasNew != OffersSomethingUnseen(manager))
                UpdateNewFlag(manager.Category);
    }

    private static void Changed(SkinsDataManager manager)
    {
        UpdateNewFlag(manager.Category);
        DataChanged.Raise(manager.Category);
    }

    private static bool OffersSomethingUnseen(SkinsDataManager manager) => manager.Category.Storage() is { } storage &&
        storage.Items.Any(item => manager.IsSkinNew(item.Skin) && item.CanBePurchased && (item.ProgressionLock.IsUnlocked || manager.IsSkinUnlocked(item.Skin)));
}
