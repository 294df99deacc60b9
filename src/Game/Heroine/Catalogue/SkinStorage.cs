namespace Lumora.Heroine;

/// <summary>The catalogue of looks.</summary>
public sealed class SkinStorage : SingletonConfigAsset<SkinStorage>
{
    [Stored] private List<SkinCategoryStorage> _skinStorages = [];

    public static IReadOnlyList<SkinCategoryStorage> SkinStorages => Instance._skinStorages;
}
