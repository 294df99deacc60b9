using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// The fields that files fill and copies take over: public ones, and others marked <see cref="StoredAttribute"/>.
/// </summary>
internal static class StoredFields
{
    private const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, FieldInfo[]> All = new();

    public static FieldInfo[] Of(Type type) => All.GetOrAdd(type, static t =>
    {
        var fields = new List<FieldInfo>();
        for (var at = t; at is not null && at != typeof(Component) && at != typeof(EngineObject) && at != typeof(object); at = at.BaseType)
            fields.InsertRange(0, at.GetFields(Declared).Where(IsStored));
        return [.. fields];
    });

    public static void Copy(object from, object to, Dictionary<object, object> twins)
    {
        foreach (var field in Of(from.GetType()))
            field.SetValue(to, CopyValue(field.GetValue(from), twins));
    }

    private static bool IsStored(FieldInfo field) =>
        !field.IsInitOnly && !typeof(Delegate).IsAssignableFrom(field.FieldType)
        && (field.IsPublic ? !field.IsDefined(typeof(NotStoredAttribute)) : field.IsDefined(typeof(StoredAttribute)));

    // Objects inside the tree become their twins, assets and objects outside it are shared, plain records and lists are copied.
    private static object? CopyValue(object? value, Dictionary<object, object> twins)
    {
        if (value is null or string or Type || value.GetType().IsValueType)
            return value;
        if (twins.TryGetValue(value, out var twin))
            return twin;
        if (value is EngineObject)
            return value;
        if (value is Array array)
        {
            var items = (Array)array.Clone();
            for (var i = 0; i < items.Length; i++)
                items.SetValue(CopyValue(items.GetValue(i), twins), i);
            return items;
        }

        var copy = Activator.CreateInstance(value.GetType(), true)!;
        if (value is IList list)
            foreach (var item in list)
                ((IList)copy).Add(CopyValue(item, twins));
        else
            Copy(value, copy, twins);
        return copy;
    }
}
