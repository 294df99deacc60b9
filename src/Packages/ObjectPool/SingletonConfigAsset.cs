using Engine;

namespace Velmoran.ObjectPool;

/// <summary>Loads the shipped pools. Each class has one asset, under the name of the class.</summary>
public static class SingletonConfigAsset
{
    public const string RelativePath = "ObjectPool";

    public static T Get<T>() where T : SettingsAsset, new()
    {
        if (Resources.Load<T>($"{RelativePath}/{typeof(T).Name}") is { } shipped)
            return shipped;
        Log.Error($"[SingleConfigAsset] Created new: {typeof(T)}");
        return new();
    }
}
