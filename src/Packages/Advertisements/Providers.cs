namespace Velmoran.Services;

/// <summary>The providers that can show one kind of ad: at most one of each class, in the order of registration.</summary>
public sealed class Providers<TProvider> where TProvider : class
{
    private readonly OrderedDictionary<Type, TProvider> _providers = [];

    public TProvider? First => _providers.Count > 0 ? _providers.GetAt(0).Value : null;

    /// <summary>Adds a provider. An earlier one of the same class stays in its place.</summary>
    public void Add(TProvider provider) => _providers.TryAdd(provider.GetType(), provider);

    /// <summary>Removes the provider of that class, whichever one is registered.</summary>
    public void Remove(TProvider provider) => _providers.Remove(provider.GetType());

    public TProvider? Get<T>() where T : TProvider => _providers.GetValueOrDefault(typeof(T));
}
