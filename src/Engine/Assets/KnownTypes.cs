namespace Engine;

/// <summary>The classes that files may name: those of the engine and of what is built on it.</summary>
internal static class KnownTypes
{
    private static readonly Lock Changing = new();
    private static ILookup<string, Type> _byName = Enumerable.Empty<Type>().ToLookup(t => t.Name);
    private static int _assemblies;

    /// <summary>
    /// Every class that can be made, derives from the given one and is called so: "Class", "Outer.Inner" or the full
    /// name. A class of its own goes before those of the same name inside others.
    /// </summary>
    public static Type[] Find(string name, Type ancestor)
    {
        lock (Changing)
        {
            var found = FindKnown(name, ancestor);
            return found.Length == 0 && LookAgain() ? FindKnown(name, ancestor) : found;
        }
    }

    /// <summary>The shortest name that a file can use for the class.</summary>
    public static string NameOf(Type type) =>
        type.DeclaringType is { } outer ? $"{NameOf(outer)}.{type.Name}" : type.Name;

    private static Type[] FindKnown(string name, Type ancestor)
    {
        var simple = name[(name.LastIndexOf('.') + 1)..];
        var found = _byName[simple]
            .Where(t => ancestor.IsAssignableFrom(t) && (name == simple || $".{t.FullName!.Replace('+', '.')}".EndsWith($".{name}", StringComparison.Ordinal)))
            .ToArray();
        var free = found.Where(t => !t.IsNested).ToArray();
        return free.Length > 0 ? free : found;
    }

    // Assemblies load when their first code runs, so there may be more of them than last time.
    private static bool LookAgain()
    {
        var assemblies = AppDomain.CurrentDomain.GetAssemblies();
        if (assemblies.Length == _assemblies)
            return false;
        _assemblies = assemblies.Length;
        var engine = typeof(KnownTypes).Assembly;
        _byName = assemblies
            .Where(a => a == engine || (!a.IsDynamic && a.GetReferencedAssemblies().Any(r => r.Name == engine.GetName().Name)))
            .SelectMany(a => a.GetTypes())
            .Where(t => t is { IsAbstract: false, ContainsGenericParameters: false })
            .ToLookup(t => t.Name);
        return true;
    }
}
