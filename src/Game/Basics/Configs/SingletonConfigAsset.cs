namespace Lumora;

/// <summary>The base of settings that exist once and come only from the shipped asset.</summary>
public abstract class SingletonConfigAsset<T> : SettingsAsset where T : SingletonConfigAsset<T>, new()
{
    public const string RelativePath = ConfigAssets.Folder;

    private static T? _instance;

    public static T Instance => _instance != null ? _instance : _instance = ConfigAssets.Load<T>();
}
