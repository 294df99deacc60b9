namespace Velmoran.Services;

/// <summary>Who can show one kind of ad: at most one provider of each class, in the order of registration.</summary>
public sealed class Providers<TProvider> where TProvider : class
{
    private readonly OrderedDictionary<Type, TProvider> _providers = [];

    public TProvider? First => _providers.Count > 0 ? _providers.GetAt(0).Value : null;

    /// <summary>An earlier one of the same class stays.</summary>
    public void Add(TProvider provider) => _providers.TryAdd(provider.GetType(), provider);

    /// <summary>Whichever one of that class is registered.</summary>
    public void Remove(TProvider provider) => _providers.Remove(provider.GetType());

    public TProvider? Get<T>() where T : TProvider => _providers.GetValueOrDefault(typeof(T));
}
