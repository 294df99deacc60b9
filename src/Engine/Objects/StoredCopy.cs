using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;
using System.Runtime.CompilerServices;
using Twins = System.Collections.Generic.Dictionary<object, object>;

namespace Engine;

internal delegate void FieldCopier(object from, object to, Twins twins);

/// <summary>
/// Copies stored values. How to copy a class is worked out with its first copy. A class that is copied often also gets a compiled copier, which is
/// plain assignment.
/// </summary>
internal static class StoredCopy
{
    private static readonly ConcurrentDictionary<Type, Func<object, Twins, object>> Plans = new();
    private static readonly ConcurrentDictionary<Type, bool> Plain = new();

    /// <summary>
    /// Copies one value. An object in <paramref name="twins"/>, which is copied as well, is replaced by its copy there. Assets and other objects are
    /// shared, records and lists are copied.
    /// </summary>
    public static object? Value(object? value, Twins twins) => value switch
    {
        null => null,
        _ when twins.TryGetValue(value, out var twin) => twin,
        EngineObject => value,
        _ => Plans.GetOrAdd(value.GetType(), static t => Plan(t))(value, twins),
    };

    public static void Reflect(StoredField[] fields, object from, object to, Twins twins)
    {
        foreach (var field in fields)
        {
            var value = field.Info.GetValue(from);
            field.Info.SetValue(to, IsPlain(field.Info.FieldType) ? value : Value(value, twins));
        }
    }

    /// <summary>Compiles a copier for a class that does the same as <see cref="Reflect"/>.</summary>
    public static FieldCopier Compile(Type type, StoredField[] fields)
    {
        var (from, to, twins) = (Expression.Parameter(typeof(object)), Expression.Parameter(typeof(object)), Expression.Parameter(typeof(Twins)));
        var (a, b) = (Typed(from), Typed(to));
        var steps = fields.Select(field =>
        {
            Expression value = Expression.Field(a, field.Info);
            if (!IsPlain(field.Info.FieldType))
                value = Expression.Convert(Expression.Call(typeof(StoredCopy), nameof(Value), null, Expression.Convert(value, typeof(object)), twins), field.Info.FieldType);
            return (Expression)Expression.Assign(Expression.Field(b, field.Info), value);
        });
        return Expression.Lambda<FieldCopier>(Expression.Block([.. steps, Expression.Empty()]), from, to, twins).Compile();

        Expression Typed(Expression o) => type.IsValueType ? Expression.Unbox(o, type) : Expression.Convert(o, type);
    }

    /// <summary>The item type of a collection. Null for any other type, also for a class with stored fields of its own, which is a record.</summary>
    public static Type? ItemOf(Type type) =>
        type.IsArray ? type.GetElementType()
        : type == typeof(string) || StoredFields.Of(type).All.Length > 0 ? null
        : Implemented(type, type.IsInterface ? typeof(IEnumerable<>) : typeof(ICollection<>))?.GetGenericArguments()[0];

    /// <summary>The key and value type of a dictionary. Null for any other type.</summary>
    public static Type[]? PairOf(Type type) =>
        StoredFields.Of(type).All.Length > 0 ? null
        : (Implemented(type, typeof(IDictionary<,>)) ?? Implemented(type, typeof(IReadOnlyDictionary<,>)))?.GetGenericArguments();

    private static Type? Implemented(Type type, Type open) =>
        type.GetInterfaces().Prepend(type).FirstOrDefault(i => i.IsGenericType && i.GetGenericTypeDefinition() == open);

    // Whether an assignment copies the type, because nothing in it can belong to a tree or be changed through the copy.
    private static bool IsPlain(Type type) => Plain.GetOrAdd(type, static t =>
        t.IsPrimitive || t.IsEnum || t == typeof(string) || typeof(Delegate).IsAssignableFrom(t)
        || (t.IsSealed && t.IsAssignableTo(typeof(EngineObject)) && !t.IsAssignableTo(typeof(Component)) && t != typeof(SceneObject) && t != typeof(Transform))
        || (t.IsValueType && t.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).All(f => IsPlain(f.FieldType))));

    private static Func<object, Twins, object> Plan(Type type)
    {
        if (IsPlain(type))
            return static (value, _) => value;
        if (type.IsArray)
            return Generic(nameof(CopyArray), type.GetElementType()!);
        if (PairOf(type) is { } pair)
            return Generic(nameof(CopyDictionary), pair);
        if (ItemOf(type) is { } item)
            return Generic(type == typeof(List<>).MakeGenericType(item) ? nameof(CopyList) : nameof(CopyCollection), item);
        // The insides of the platform's own classes, such as tasks, patterns and streams, are not copied.
        if (type.Namespace?.StartsWith("System") == true)
            return static (value, _) => value;

        var fields = StoredFields.Of(type);
        if (fields.Parts is not null)
            return static (value, _) => value;
        return type.IsValueType ? CopyStruct : CopyRecord;

        object CopyRecord(object value, Twins twins)
        {
            var copy = fields.Create();
            // The copy is known before its fields are copied, so that two holders of one record share its copy and a circle ends.
            twins.Add(value, copy);
            fields.Copy(value, copy, twins);
            return copy;
        }

        object CopyStruct(object value, Twins twins)
        {
            var copy = RuntimeHelpers.GetObjectValue(value);
            fields.Copy(value, copy, twins);
            return copy;
        }
    }

    private static Func<object, Twins, object> Generic(string method, params Type[] types) =>
        typeof(StoredCopy).GetMethod(method, BindingFlags.Static | BindingFlags.NonPublic)!
            .MakeGenericMethod(types).CreateDelegate<Func<object, Twins, object>>();

    private static object CopyArray<T>(object value, Twins twins)
    {
        var copy = (T[])((T[])value).Clone();
        if (!IsPlain(typeof(T)))
            foreach (ref var item in copy.AsSpan())
                item = (T)Value(item, twins)!;
        return copy;
    }

    private static object CopyList<T>(object value, Twins twins)
    {
        var copy = new List<T>((List<T>)value);
        if (!IsPlain(typeof(T)))
            for (var i = 0; i < copy.Count; i++)
                copy[i] = (T)Value(copy[i], twins)!;
        return copy;
    }

    private static object CopyCollection<T>(object value, Twins twins)
    {
        var copy = (ICollection<T>)StoredFields.Of(value.GetType()).Create();
        foreach (var item in (ICollection<T>)value)
            copy.Add((T)Value(item, twins)!);
        return copy;
    }

    private static object CopyDictionary<TKey, TValue>(object value, Twins twins)
    {
        var copy = (IDictionary<TKey, TValue>)StoredFields.Of(value.GetType()).Create();
        foreach (var (key, item) in (IDictionary<TKey, TValue>)value)
            copy.Add((TKey)Value(key, twins)!, (TValue)Value(item, twins)!);
        return copy;
    }
}
