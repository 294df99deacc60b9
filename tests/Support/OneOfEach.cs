namespace Trying;

/// <summary>Creates one object of each class below a base, so that a new class needs no entry in a list.</summary>
public static class OneOfEach
{
    /// <summary>One object of each class that derives from T, in the order of their names.</summary>
    public static IReadOnlyList<T> Below<T>() =>
    [
        .. typeof(T).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(T)) && !type.IsAbstract)
            .OrderBy(static type => type.Name, StringComparer.Ordinal).Select(static type => (T)Activator.CreateInstance(type)!),
    ];
}
