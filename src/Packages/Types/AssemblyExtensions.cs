using System.Reflection;

namespace Velmoran;

public static class AssemblyExtensions
{
    /// <summary>Those that derive from a base, once for each base they derive from.</summary>
    public static List<Type> GetTypes(this Assembly target, params Type[] types) =>
        [.. target.GetTypes().SelectMany(type => types.Where(type.IsSubclassOf).Select(_ => type))];

    public static List<Type> GetTypes(this Assembly target, Func<Type, bool> predicate) => [.. target.GetTypes().Where(predicate)];
}
