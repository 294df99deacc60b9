namespace Lumora;

/// <summary>The one settings object of its class: shipped with the game, overwritten from afar.</summary>
public abstract class JsonSingletonConfigAsset<T> : JsonConfigAsset where T : JsonSingletonConfigAsset<T>, new()
{
    public const string RelativePath = ConfigAssets.Folder;

    private static T? _instance;

    public static T Instance => _instance != null ? _instance : _instance = ConfigAssets.Load<T>();
}
