using Engine;

namespace Velmoran;

/// <summary>Loads the shipped settings. Each class has one asset, under the name of the class.</summary>
public static class ConfigAssets
{
    public const string Folder = "Settings/";

    /// <summary>Returns the shipped asset. If it is missing, logs an error and returns one with default values.</summary>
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
