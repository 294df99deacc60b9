using Engine;

namespace Velmoran.ObjectPool;

public abstract class PoolConfigAsset : SettingsAsset
{
    /// <summary>Makes the pool ready from its items. A key that is listed twice throws.</summary>
    public abstract void InitPool();
}

/// <summary>The one pool of its class, ready from the first call on.</summary>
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
