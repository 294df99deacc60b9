using System.Collections;
using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Engine;

/// <summary>
/// Fills stored fields from parsed JSON. The field's type decides what a text means. With a receiver for faults, as for the game's own files, each
/// fault is reported and the rest is read. Without one, as for overwrites, the first fault throws, while unknown members and fields marked <see
/// cref="KeepOnOverwriteAttribute"/> are skipped.
/// </summary>
/// <param name="file">The name of the file in faults.</param>
/// <param name="find">Finds what a text refers to, by address and wanted type.</param>
internal sealed class StoredReader(string file, Func<string, Type, object?> find, Action<string>? report = null)
{
    public const string ClassMember = "$type";
    public const string PairsMember = "_dictionary";

    /// <summary>Whether this only tries a text on a copy. A trial does not log unknown entries, since the real reading does that.</summary>
    public bool IsTrial { get; set; }

    public void Fill(object target, JObject json) => Fill(target, json.Properties().Select(p => (p.Name, p.Value)));

    public void Fill(object target, IEnumerable<(string Name, JToken Value)> members)
    {
        var fields = StoredFields.Of(target.GetType());
        foreach (var (name, value) in members)
        {
            if (name == ClassMember)
                continue;
            if (fields.Find(name) is not { } field)
            {
                report?.Invoke(Fault(value, $"{target.GetType().Name} has no stored field {name}").Message);
                continue;
            }
            if (report is null && field.IsKeptOnOverwrite)
                continue;

            try
            {
                // The key and value of a generic pair do not say whether they may be empty. In a text from outside they may not.
                if (value.Type == JTokenType.Null && (!field.MayBeEmpty || (report is null && field.IsOpen)))
                    throw Fault(value, $"{name} may not be empty");
                field.Info.SetValue(target, Read(value, field.Info.FieldType, field, field.Info.GetValue(target)));
            }
            catch (ContentException e) when (report is not null)
            {
                report(e.Message);
            }
        }
        (target as IReadFromFile)?.OnAfterDeserialize();
    }

    public ContentException Fault(JToken at, string reason, Exception? inner = null) => new(file, ((IJsonLineInfo)at).LineNumber, reason, inner);

    /// <param name="json">The value in the file.</param>
    /// <param name="type">The type of the field.</param>
    /// <param name="field">Tells whether lists in it may have empty entries. Without a field they may not.</param>
    /// <param name="present">The field's present value. A record that is there already is changed in place.</param>
    private object? Read(JToken json, Type type, StoredField? field = null, object? present = null)
    {
        if (json.Type == JTokenType.Null)
            return !type.IsValueType || Nullable.GetUnderlyingType(type) is not null ? null : throw Fault(json, $"A {type.Name} may not be empty");
        type = Nullable.GetUnderlyingType(type) ?? type;
        try
        {
            if (type.IsAssignableTo(typeof(EngineObject)) || (type.IsInterface && json is JValue))
                return json is JValue { Value: string address } && find(address, type) is { } found ? found : throw Fault(json, $"There is no {type.Name} {json}");
            if (type.IsEnum)
                return json is JValue { Value: string name } ? Enum.Parse(type, name) : Enum.ToObject(type, Whole(json));
            if (Type.GetTypeCode(type) is not TypeCode.Object and var code)
                return ReadSimple(json, type, code);
            if (ShortForms.Read(json, type) is { } value)
                return value;
            if (StoredCopy.PairOf(type) is [var key, var item])
                return ReadDictionary(json, type, key, item);
            if (json is JArray items && StoredCopy.ItemOf(type) is { } itemType)
                return ReadCollection(items, type, itemType, field);
            return ReadRecord(json, type, present);
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException or ArgumentException)
        {
            throw Fault(json, $"{json.ToString(Formatting.None)} is no {type.Name}: {e.Message}", e);
        }
    }

    private static object ReadSimple(JToken json, Type type, TypeCode code) => (code, (json as JValue)?.Value) switch
    {
        (TypeCode.Boolean, bool yes) => yes,
        (TypeCode.String, string text) => text,
        (TypeCode.Char, string text) => char.Parse(text),
        (TypeCode.DateTime, string time) => DateTime.Parse(time, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind),
        (TypeCode.Single, _) => ShortForms.Number(json),
        (TypeCode.Double or TypeCode.Decimal, long or double) => Convert.ChangeType(((JValue)json).Value!, type, CultureInfo.InvariantCulture),
        ( >= TypeCode.SByte and <= TypeCode.UInt64, _) => Convert.ChangeType(Whole(json), type, CultureInfo.InvariantCulture),
        _ => throw new FormatException("it is written in another way"),
    };

    private static long Whole(JToken json) => json is JValue value && value.Value switch
    {
        long => true,
        double number => number == Math.Truncate(number),
        _ => false,
    } ? Convert.ToInt64(value.Value) : throw new FormatException("a whole number is expected");

    private object ReadDictionary(JToken json, Type type, Type keyType, Type itemType)
    {
        var dictionary = (IDictionary)StoredFields.Of(type.IsInterface ? typeof(Dictionary<,>).MakeGenericType(keyType, itemType) : type).Create();
        if (json is not JObject members)
            throw new FormatException("pairs are expected");
        if (members[PairsMember] is JArray pairs)
        {
            foreach (var pair in pairs.Select(p => p as JObject ?? throw Fault(p, "A pair has a Key and a Value")))
                dictionary.Add(Read(pair["Key"] ?? throw Fault(pair, "A pair has no Key"), keyType)!, Read(pair["Value"] ?? throw Fault(pair, "A pair has no Value"), itemType));
            return dictionary;
        }

        foreach (var (name, value) in members)
            dictionary.Add(keyType.IsEnum ? Enum.Parse(keyType, name) : Convert.ChangeType(name, keyType, CultureInfo.InvariantCulture), Read(value!, itemType));
        return dictionary;
    }

    private object ReadCollection(JArray json, Type type, Type itemType, StoredField? field)
    {
        var known = itemType.IsDefined(typeof(MayBeUnknownAttribute), false) ? json.Where(item => IsKnown(item, itemType)).ToArray() : [.. json];
        var items = Array.CreateInstance(itemType, known.Length);
        for (var i = 0; i < items.Length; i++)
            items.SetValue(Read(known[i], itemType, field) ?? (field is { ItemsMayBeEmpty: true } ? null : throw Fault(known[i], "A list may not hold an empty entry")), i);
        if (type.IsArray)
            return items;

        var collection = StoredFields.Of(type.IsInterface ? typeof(List<>).MakeGenericType(itemType) : type).Create();
        if (collection is IList list)
        {
            foreach (var item in items)
                list.Add(item);
            return list;
        }
        var add = typeof(ICollection<>).MakeGenericType(itemType).GetMethod("Add")!;
        foreach (var item in items)
            add.Invoke(collection, [item]);
        return collection;
    }

    private bool IsKnown(JToken item, Type ancestor)
    {
        if ((item as JObject)?[ClassMember] is not JValue { Value: string name } || KnownTypes.Find(name, ancestor).Length == 1)
            return true;
        var fault = Fault(item, $"there is no {ancestor.Name} called {name}; it is left out").Message;
        if (report is not null)
            report(fault);
        else if (!IsTrial)
            Log.Error(fault);
        return false;
    }

    // A record may be written with its members, as a list of its fields in their order, or as its first field alone. So curves are lists of keys, and
    // keys lists of numbers.
    private object ReadRecord(JToken json, Type type, object? present)
    {
        var actual = (string?)(json as JObject)?[ClassMember] is { } name ? ClassCalled(name, type) : present?.GetType() ?? type;
        var fields = StoredFields.Of(actual);
        if (fields.Parts is { } parts)
            return ReadParts(json, actual, parts);

        var record = present?.GetType() == actual ? present : fields.Create();
        if (json is JObject members)
            Fill(record, members);
        else if (fields.All is not [var first, ..])
            throw new FormatException("it has no fields");
        else if (json is JArray list && StoredCopy.ItemOf(first.Info.FieldType) is null)
            Fill(record, list.Count <= fields.All.Length ? list.Zip(fields.All, (v, f) => (f.Name, v)) : throw new FormatException($"it has {fields.All.Length} fields"));
        else
            Fill(record, [(first.Name, json)]);
        return record;
    }

    private object ReadParts(JToken json, Type type, ParameterInfo[] parts)
    {
        JToken?[] said = json switch
        {
            JArray list => [.. list],
            JObject members => [.. parts.Select(p => members[p.Name!])],
            _ => [json],
        };
        foreach (var member in (json as JObject)?.Properties() ?? [])
            if (!parts.Any(p => p.Name == member.Name))
                report?.Invoke(Fault(member, $"{type.Name} has no {member.Name}").Message);
        if (said.Length > parts.Length)
            throw new FormatException($"it has {parts.Length} parts");
        return Activator.CreateInstance(type, [.. parts.Select((part, i) => said.ElementAtOrDefault(i) is { } value
            ? Read(value, part.ParameterType)
            : part.HasDefaultValue ? part.DefaultValue : throw new FormatException($"it needs a {part.Name}"))])!;
    }

    // A text may only choose among the classes that the field was made for.
    private static Type ClassCalled(string name, Type ancestor) => ancestor == typeof(object)
        ? throw new FormatException("the field takes no class in particular")
        : KnownTypes.Find(name, ancestor) switch
        {
            [var type] => type,
            [] => throw new FormatException($"there is no such class called {name}"),
            _ => throw new FormatException($"there are several classes called {name}"),
        };
}
