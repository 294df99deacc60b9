/*
 * Checks the JSON in which records travel to the cloud: that all managers are found, that records
 * survive a round trip, and that unfit JSON is refused. The round trip needs objects full of
 * unusual values, which Filled builds by reflection. It picks a value by type and hands records to
 * FilledRecord and collections to FilledCollection, both of which call back into it. The two
 * fields steer this recursion: _path holds the record types being built, and _count numbers the
 * values so that they vary.
 */
using System.Collections;
using System.Reflection;
using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;
using Newtonsoft.Json;
using ProtoBuf;

namespace Lumora.Tests;

public class CloudJsonTests : GameTest
{
    [ProtoContract, ProtoInclude(10, typeof(EnergyMilestoneData))]
    public class MilestoneData
    {
        [ProtoMember(1)] public int Step;
    }

    [ProtoContract]
    public sealed class EnergyMilestoneData : MilestoneData;

    /// <summary>
    /// DeclaredOnly limits a lookup to one level of the class hierarchy. FilledRecord therefore
    /// walks the base types itself, which also reaches their private members.
    /// </summary>
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly List<Type> _path = [];
    /// <summary>
    /// Raised once per call of Filled, for records and collections too. It both varies the values
    /// and shows how many were tried.
    /// </summary>
    private int _count;

    [Test]
    public void EveryManagerIsKnownToTheCloudWithoutHavingBeenUsed()
    {
        var managers = typeof(Storage).Assembly.GetTypes().Where(static type => !type.IsAbstract && type.IsAssignableTo(typeof(ICloudSavableData)));
        // Compares runtime types, so the failure lists the manager classes that MakeAll did not
        // return.
        Assert.That(managers.Except(CloudDataManager.MakeAll().Values.Select(static manager => manager.GetType())), Is.Empty,
            "A manager needs a static Instance, or an owner that has one and makes it at once. Two with one key hide each other.");
    }

    [Test]
    public void EveryRecordComesBackFromItsJsonAsItsFileWouldHoldIt()
    {
        // The player's time zone differs from that of the computer, which would reveal dates that are converted.
        Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("far", TimeSpan.FromHours(11), "", "");
        // Each manager is tried with its present record and with a filled one. Comparing the bytes
        // of the file format checks just what a file would keep, and the key names the record that
        // fails.
        foreach (var (key, manager) in CloudDataManager.MakeAll())
            foreach (var record in (object[])[manager.DataObject, Filled(manager.DataType)!])
                Assert.That(Storage.ToBytes(CloudJson.Read(manager.DataType, CloudJson.Write(record))), Is.EqualTo(Storage.ToBytes(record)), key);
        // Guards against a filler that finds hardly any members, with which the loop above would
        // pass without testing much.
        Assert.That(_count, Is.GreaterThan(500), "values tried");
    }

    /// <summary>
    /// The cases are a type foreign to the game, a record where a modifier belongs, a modifier
    /// where the record belongs, a null item, two values that do not parse, and no record at all.
    /// Assert.Catch also accepts subclasses of JsonException, which Assert.Throws would not.
    /// </summary>
    [TestCase("""{ "Modifiers": [{ "$type": "System.IO.FileInfo, System.IO.FileSystem" }] }""")]
    [TestCase("""{ "Modifiers": [{ "$type": "PlayerData" }] }""")]
    [TestCase("""{ "$type": "LockedTokenModifier" }""")]
    [TestCase("""{ "Modifiers": [null] }""")]
    [TestCase("""{ "Modifiers": [{ "$type": "BubbleTokenModifier", "PopTime": "soon" }] }""")]
    [TestCase("""{ "Level": "high" }""")]
    [TestCase("null")]
    public void WhatIsNoRecordIsRefused(string json) => Assert.Catch<JsonException>(() => CloudJson.Read(typeof(TokenData), json));

    /// <summary>
    /// Neither full name exists, as the classes here are nested in the test. The first is still
    /// matched by its short name; the second matches nothing and falls back to the base type,
    /// keeping its Step.
    /// </summary>
    [TestCase("Lumora.Data.EnergyMilestoneData, Game", typeof(EnergyMilestoneData))]
    [TestCase("Lumora.Data.RetiredMilestoneData, Game", typeof(MilestoneData))]
    public void AMilestoneOfAKindThatIsGoneReadsAsAPlainOne(string name, Type kind)
    {
        var milestone = JsonConvert.DeserializeObject<MilestoneData>($$"""{ "$type": "{{name}}", "Step": 3 }""", CloudJson.SettingsFor([typeof(MilestoneData)]))!;
        Assert.That((milestone.GetType(), milestone.Step), Is.EqualTo((kind, 3)));
    }

    /// <summary>
    /// Lists derived kinds before the type itself and leaves out abstract ones. MilestoneData gives
    /// EnergyMilestoneData, then MilestoneData; for an abstract type the first item is thus one
    /// that can be created.
    /// </summary>
    private static IEnumerable<Type> KindsOf(Type type) => type.GetCustomAttributes<ProtoIncludeAttribute>(inherit: false)
        .SelectMany(static tag => KindsOf(tag.KnownType)).Concat(type.IsAbstract ? [] : [type]);

    /// <summary>
    /// Returns an object in which every saved member differs from that of a new one, and every list contains each kind of its items.
    /// </summary>
    private object? Filled(Type type)
    {
        // A nullable member is filled as its underlying type, so it gets a value and not null.
        type = Nullable.GetUnderlyingType(type) ?? type;
        var number = ++_count;
        // Strings must be handled before the collections below, since a string is enumerable too.
        // Even numbers give quotes and a non-ASCII letter, odd ones a text that looks like a date,
        // which Json.NET by default may turn into one.
        if (type == typeof(string))
            return number % 2 == 0 ? $"\"Zoë\" {number}" : $"2026-03-02T10:00:00.{number}+02:00";
        // Number 7 gives the largest date; number 8 gives 8 × 1234567 ticks past 2:30 with kind 8
        // % 3 = 2, Local. The odd ticks show any loss of precision.
        if (type == typeof(DateTime))
            return DateTime.SpecifyKind(number % 7 == 0 ? DateTime.MaxValue : new DateTime(2026, 3, 29, 2, 30, 0).AddTicks(number * 1234567L), (DateTimeKind)(number % 3));
        if (type == typeof(TimeSpan))
            return TimeSpan.FromTicks(number * 1234567L);
        if (type == typeof(Guid))
            return Guid.NewGuid();
        if (type == typeof(bool))
            return number % 2 == 0;
        if (type.IsEnum)
            return Enum.GetValues(type).GetValue(number % Enum.GetValues(type).Length);
        // Number 105 gives 5.33…, which becomes 5 in an integer and keeps its fraction in a
        // double. The remainder keeps the value below 100, so it fits even a byte.
        if (type.IsPrimitive || type == typeof(decimal))
            return Convert.ChangeType(number % 100 + 1 / 3.0, type);
        if (type.IsDefined(typeof(ProtoContractAttribute), inherit: false))
            return FilledRecord(type.IsAbstract ? KindsOf(type).First() : type);
        // What is left and is no collection must have a constructor with one parameter per type
        // argument, as KeyValuePair and tuples have.
        return type.IsAssignableTo(typeof(IEnumerable)) ? FilledCollection(type) : Activator.CreateInstance(type, [.. type.GenericTypeArguments.Select(Filled)]);
    }

    private object? FilledRecord(Type type)
    {
        // A type may contain itself once; at the third nesting the recursion ends with null, which
        // Items then drops from its list.
        if (_path.Count(outer => outer == type) > 1)
            return null;
        _path.Add(type);
        // Without a parameterless constructor the object is made without running any constructor,
        // so its members hold only what is set below.
        var record = type.GetConstructor(Own, []) is null ? System.Runtime.CompilerServices.RuntimeHelpers.GetUninitializedObject(type) : Activator.CreateInstance(type, nonPublic: true);
        for (var level = type; level is not null; level = level.BaseType)
            foreach (var member in level.GetMembers(Own).Where(static m => m.IsDefined(typeof(ProtoMemberAttribute)) && !m.IsDefined(typeof(JsonIgnoreAttribute))))
                if (member is FieldInfo field)
                    field.SetValue(record, Filled(field.FieldType));
                else if (member is PropertyInfo property)
                    property.SetValue(record, Filled(property.PropertyType));
        _path.RemoveAt(_path.Count - 1);
        return record;
    }

    private object FilledCollection(Type type)
    {
        if (type.IsAssignableTo(typeof(IDictionary)))
        {
            var dictionary = (IDictionary)Activator.CreateInstance(type)!;
            // Keys are made from running numbers, but enum or bool keys can repeat. The indexer
            // then replaces the entry where Add would throw.
            foreach (var value in Items(type.GenericTypeArguments[1]))
                dictionary[Filled(type.GenericTypeArguments[0])!] = value;
            return dictionary;
        }

        var itemType = type.GetElementType() ?? type.GenericTypeArguments[0];
        var items = Items(itemType);
        var array = Array.CreateInstance(itemType, items.Length);
        items.CopyTo(array, 0);
        // An array serves for array types and for interfaces such as IList<T>. Other collections,
        // such as List<T>, need a constructor that takes the items.
        return type.IsInstanceOfType(array) ? array : Activator.CreateInstance(type, [array])!;
    }

    /// <summary>
    /// Directly inside the outermost record a list gets two items more than one per kind, so a list
    /// of strings has three there and one further down. This keeps nested records from multiplying.
    /// </summary>
    private object[] Items(Type type) => [.. KindsOf(type).Concat(_path.Count < 2 ? [type, type] : []).Select(Filled).OfType<object>()];
}
