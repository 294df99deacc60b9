namespace Lumora;

/// <summary>Settings that exist once and that only the shipped asset fills.</summary>
public abstract class SingletonConfigAsset<T> : SettingsAsset where T : SingletonConfigAsset<T>, new()
{
    public const string RelativePath = ConfigAssets.Folder;

    private static T? _instance;

    public static T Instance => _instance != null ? _instance : _instance = ConfigAssets.Load<T>();
}
