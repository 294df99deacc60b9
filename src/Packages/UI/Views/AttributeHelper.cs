using System.Reflection;

namespace Velmoran.UI;

/// <summary>Finds the fields of a type and their attributes, those of the base classes included.</summary>
public static class AttributeHelper
{
    private const BindingFlags Declared =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    /// <summary>Returns all fields, the type's own first.</summary>
    public static IEnumerable<FieldInfo> GetAllFields(Type? type)
    {
        for (; type is not null; type = type.BaseType)
            foreach (var field in type.GetFields(Declared))
                yield return field;
    }

    public static List<FieldInfo> GetFields(Type? type) => [.. GetAllFields(type)];

    public static T? GetFieldValue<T>(object? owner, FieldInfo field) => field.GetValue(owner) is T value ? value : default;

    public static bool IsExistFieldAttribute<T>(FieldInfo field) where T : Attribute => IsExistFieldAttribute<T>(field, out _);
    public static bool IsExistFieldAttribute<T>(FieldInfo field, out T? attribute) where T : Attribute =>
        (attribute = GetFieldAttribute<T>(field)) is not null;

    public static T? GetFieldAttribute<T>(FieldInfo field) where T : Attribute => field.GetCustomAttributes<T>().FirstOrDefault();
    public static T? GetClassAttribute<T>(Type type) where T : Attribute => type.GetCustomAttributes<T>().FirstOrDefault();
}
