namespace Lumora.Playthrough;

/// <summary>What the playthrough knows is found by its class: a new one needs no list.</summary>
public static class OneOfEach
{
    /// <summary>By their names.</summary>
    public static IReadOnlyList<T> Below<T>() =>
    [
        .. typeof(T).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(T)) && !type.IsAbstract)
            .OrderBy(static type => type.Name, StringComparer.Ordinal).Select(static type => (T)Activator.CreateInstance(type)!),
    ];
}
