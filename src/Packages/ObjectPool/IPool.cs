/*
 * Separates making copies ahead, which needs no key, from keyed lending.
 */
using System.Collections;
using Engine;

namespace Velmoran.ObjectPool;

public interface IPool
{
    IEnumerator PrePool();
}

public interface IPool<TKey> : IPool
{
    T? Get<T>(TKey key) where T : class;
    void Release(Component? component);
}
