/*
 * Turns an object's stored fields into JSON by recursion. WriteFields makes one member per field
 * and hands each value to Write, which tries the special forms in order and comes back to
 * WriteFields for whatever none of them takes. The declared type travels along, so that a
 * differing runtime type can be recorded.
 */
using System.Collections;
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>Writes stored fields in the form that <see cref="StoredReader"/> reads.</summary>
internal static class StoredWriter
{
    public static JObject WriteFields(object source, Type? expected = null)
    {
        (source as IReadFromFile)?.OnBeforeSerialize();
        var json = new JObject();
        // Without an expected type, as for an outermost object, no class name is written.
        if (expected is not null && source.GetType() != expected)
            json[StoredReader.ClassMember] = KnownTypes.NameOf(source.GetType());
        foreach (var field in StoredFields.Of(source.GetType()).All)
            json[field.Name] = Write(field.Info.GetValue(source), field.Info.FieldType);
        return json;
    }

    private static JToken Write(object? value, Type expected)
    {
        // A boxed int? has the runtime type int, so leaving the wrapper on would make nullable
        // structs look like a differing class.
        expected = Nullable.GetUnderlyingType(expected) ?? expected;
        if (value is null)
            return JValue.CreateNull();
        // The reference is not null here, so the comparison depends on the type's own == operator.
        if (value is EngineObject asset)
            return asset == null ? JValue.CreateNull() : new JValue(AssetStore.AddressOf(asset));
        // Enums must go before the type code check, which sees their underlying number.
        if (value is Enum or char)
            return value.ToString();
        if (value is DateTime time)
            return time.ToString("O", CultureInfo.InvariantCulture);
        if (Type.GetTypeCode(value.GetType()) != TypeCode.Object)
            return new JValue(value);
        if (ShortForms.Write(value) is { } brief)
            return brief;
        if (StoredCopy.PairOf(value.GetType()) is [var keyType, var valueType])
            return new JObject { [StoredReader.PairsMember] = new JArray(Pairs((IDictionary)value, keyType, valueType)) };
        if (StoredCopy.ItemOf(value.GetType()) is { } itemType)
            return new JArray(((IEnumerable)value).Cast<object?>().Select(item => Write(item, itemType)));
        // Values stand in parameter order without names, each read from the property named like
        // its parameter.
        if (StoredFields.Of(value.GetType()).Parts is { } parts)
            return new JArray(parts.Select(p => Write(value.GetType().GetProperty(p.Name!)!.GetValue(value), p.ParameterType)));
        return WriteFields(value, expected);
    }

    private static IEnumerable<JObject> Pairs(IDictionary dictionary, Type keyType, Type valueType)
    {
        foreach (DictionaryEntry pair in dictionary)
            yield return new JObject { ["Key"] = Write(pair.Key, keyType), ["Value"] = Write(pair.Value, valueType) };
    }
}
