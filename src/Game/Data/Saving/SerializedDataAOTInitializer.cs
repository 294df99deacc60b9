using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;
using ProtoBuf;

namespace Lumora.Data;

/// <summary>Has the serializer create its code on another thread. At first use this would take several frames.</summary>
public static class SerializedDataAOTInitializer
{
    private const int SampleDepth = 3;

    private static IEnumerable<Type> Records => typeof(Storage).Assembly.GetTypes().Where(static type => type is { IsClass: true, ContainsGenericParameters: false } && IsContract(type));

    /// <summary>Begins to prepare the serializer. It is called before the first scene loads.</summary>
    /// <typeparam name="TFirst">The record that the start needs first.</typeparam>
    public static void Init<TFirst>() where TFirst : class, new()
    {
        // If another game has run in this process, such as in tests, the serializer is ready.
        if (!Storage.Model.GetTypes().Cast<object>().Any())
            Task.Run(WarmUp<TFirst>).Forget();
        Log.Info("AOT objects are registered.");
    }

    /// <summary>Writes a sample of each record, because the code for lists is created only when one is written. Any thread may call it.</summary>
    public static void WriteSamples()
    {
        foreach (var type in Records.Where(static type => !type.IsAbstract))
            Storage.Model.Serialize(Stream.Null, Sample(type, SampleDepth));
    }

    private static bool IsContract(Type type) => type.IsDefined(typeof(ProtoContractAttribute), inherit: false);

    // No constructor or setter of a record runs, because they may use the game, which belongs to the main thread.
    private static object? Sample(Type type, int depth)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string))
            return "";
        if (type.IsValueType)
            return RuntimeHelpers.GetUninitializedObject(type);
        if (type.IsAbstract || depth < 0)
            return null;
        if (!IsContract(type))
            return type.IsAssignableTo(typeof(IEnumerable)) ? SampleCollection(type, depth) : null;

        var record = RuntimeHelpers.GetUninitializedObject(type);
        for (var level = type; level is not null; level = level.BaseType)
            foreach (var field in level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                field.SetValue(record, Sample(field.FieldType, depth - 1));
        return record;
    }

    private static object? SampleCollection(Type type, int depth)
    {
        var parts = (type.IsArray ? [type.GetElementType()!] : type.GenericTypeArguments).Select(part => Sample(part, depth)).ToArray();
        if (parts.Contains(null) || type.IsVariableBoundArray)
            return null;
        if (type.IsArray)
        {
            var array = Array.CreateInstanceFromArrayType(type, 1);
            array.SetValue(parts[0], 0);
            return array;
        }
        var collection = Activator.CreateInstance(type);
        (type.GetMethod("Add", type.GenericTypeArguments) ?? type.GetMethod("Enqueue"))?.Invoke(collection, parts);
        return collection;
    }

    private static void WarmUp<TFirst>() where TFirst : class, new()
    {
        Storage.Model.DeepClone(new TFirst());
        foreach (var type in Records)
            Storage.Model[type].CompileInPlace();
    }
}
