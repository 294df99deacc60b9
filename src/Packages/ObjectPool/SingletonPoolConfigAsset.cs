using Engine;

namespace Velmoran.ObjectPool;

public abstract class PoolConfigAsset : SettingsAsset
{
    /// <summary>Prepares the pool from its items. Throws when a key is listed twice.</summary>
    public abstract void InitPool();
}

/// <summary>Gives access to the one pool of its class, which is ready from the first call on.</summary>
public abstract class SingletonPoolConfigAsset<T> : PoolConfigAsset where T : SingletonPoolConfigAsset<T>, new()
{
    private static T? _instance;

    public static T Instance
    {
        get
        {
            if (_instance != null)
                return _instance;
            _instance = SingletonConfigAsset.Get<T>();
            _instance.InitPool();
            return _instance;
        }
    }
}
