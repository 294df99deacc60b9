namespace Velmoran.UI;

/// <summary>Lends empty lists for short work, from one pool for each type of item.</summary>
public static class ListPool<T>
{
    private static ObjectPool<List<T>> ListObjectPool
    {
        get
        {
            if (!ListPools.All.TryGetValue(typeof(T), out var pool))
                ListPools.All.Add(typeof(T), pool = new ObjectPool<List<T>>(null, Clear));
            return (ObjectPool<List<T>>)pool;
        }
    }

    public static List<T> Get() => ListObjectPool.Get();
    public static void Release(List<T> toRelease) => ListObjectPool.Release(toRelease);

    private static void Clear(List<T> list) => list.Clear();
}

/// <summary>Holds the pools outside of the generic class, because tests cannot reset what a generic class keeps.</summary>
file static class ListPools
{
    public static readonly Dictionary<Type, object> All = [];
}
