using System.Reflection;

namespace Velmoran;

public static class AssemblyExtensions
{
    /// <summary>Returns the types that derive from the given bases, once for each base that they derive from.</summary>
    public static List<Type> GetTypes(this Assembly target, params Type[] types) =>
        [.. target.GetTypes().SelectMany(type => types.Where(type.IsSubclassOf).Select(_ => type))];

    public static List<Type> GetTypes(this Assembly target, Func<Type, bool> predicate) => [.. target.GetTypes().Where(predicate)];
}
