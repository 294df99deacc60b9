using Engine;

namespace Velmoran;

/// <summary>Where the shipped settings lie, one asset a class, under the name of the class.</summary>
public static class ConfigAssets
{
    public const string Folder = "Settings/";

    /// <summary>The shipped asset, or one with default values and an error line.</summary>
    public static T Load<T>(string folder = Folder) where T : SettingsAsset, new()
    {
        var name = typeof(T).Name;
        var shipped = Resources.Load<T>(folder + name);
        var asset = shipped != null ? shipped : new T();
        if (shipped == null)
            Log.Error($"Created new {name}");
        return asset;
    }
}
