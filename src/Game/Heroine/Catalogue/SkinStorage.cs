namespace Lumora.Heroine;

/// <summary>The catalogue of all parts from which Nola's look is made.</summary>
public sealed class SkinStorage : SingletonConfigAsset<SkinStorage>
{
    [Stored] private List<SkinCategoryStorage> _skinStorages = [];
    [Stored] private SlotListStorage _slotListStorage = new();
    [Stored] private SkinSetStorage _skinSetStorage = new();
    [Stored] private WardrobeConfig _wardrobeConfig = new();
    [Stored] private SkinIconStorage _skinIconStorage = new();

    public static IReadOnlyList<SkinCategoryStorage> SkinStorages => Instance._skinStorages;
    public static SlotListStorage SlotLists => Instance._slotListStorage;
    public static SkinSetStorage SkinSetStorage => Instance._skinSetStorage;
    public static WardrobeConfig WardrobeConfig => Instance._wardrobeConfig;
    public static SkinIconStorage SkinIconStorage => Instance._skinIconStorage;

    /// <summary>Finds an item of any category by its own id, whatever replaces it.</summary>
    public static BaseSkinItemData? FindSkin(string skin) => SkinStorages.SelectMany(static storage => storage.Items).FirstOrDefault(item => item.SearchId == skin);
}
