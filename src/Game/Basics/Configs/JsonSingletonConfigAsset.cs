namespace Lumora;

/// <summary>The base of settings that exist once. They are shipped with the game, and the remote configuration can overwrite them.</summary>
public abstract class JsonSingletonConfigAsset<T> : JsonConfigAsset where T : JsonSingletonConfigAsset<T>, new()
{
    public const string RelativePath = ConfigAssets.Folder;

    private static T? _instance;

    public static T Instance => _instance != null ? _instance : _instance = ConfigAssets.Load<T>();
}
