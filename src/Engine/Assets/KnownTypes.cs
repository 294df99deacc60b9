using System.Reflection;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The classes that files may name: those of the engine and of what is built on it.</summary>
public static class KnownTypes
{
    private static readonly Lock Changing = new();
    private static readonly HashSet<Assembly> Seen = [];
    private static readonly Dictionary<string, List<Type>> ByName = [];

    /// <summary>
    /// Finds every class that can be created, derives from the given one and has this name: "Class", "Outer.Inner" or the full name. A top-level
    /// class goes before nested classes of the same name.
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
        var found = ByName.GetValueOrDefault(simple, [])
            .Where(t => ancestor.IsAssignableFrom(t) && (name == simple || $".{t.FullName!.Replace('+', '.')}".EndsWith($".{name}", StringComparison.Ordinal)))
            .ToArray();
        var free = found.Where(t => !t.IsNested).ToArray();
        return free.Length > 0 ? free : found;
    }

    // Assemblies load when their first code runs, so there may be more of them than last time.
    private static bool LookAgain()
    {
        var engine = typeof(KnownTypes).Assembly;
        var more = false;
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
            if (Seen.Add(assembly) && (assembly == engine || assembly.GetReferencedAssemblies().Any(r => r.Name == engine.GetName().Name)))
            {
                more = true;
                foreach (var type in assembly.GetTypes())
                    if (type is { IsAbstract: false, ContainsGenericParameters: false })
                        (CollectionsMarshal.GetValueRefOrAddDefault(ByName, type.Name, out _) ??= []).Add(type);
            }
        return more;
    }
}
