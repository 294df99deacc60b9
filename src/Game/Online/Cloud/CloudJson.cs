using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using Lumora.Data;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;
using ProtoBuf;

namespace Lumora.Online;

/// <summary>
/// Converts saved records to the JSON of the cloud save and back. By default the JSON has every member that the record's file has, by its name.
/// Members with <c>[JsonIgnore]</c> are not saved in the cloud.
/// </summary>
public static class CloudJson
{
    // Created when first used, on any thread. If two threads create it at once, both results are equal.
    private static JsonSerializerSettings? _settings;

    private static JsonSerializerSettings Settings => _settings ??= SettingsFor(typeof(CloudJson).Assembly.GetTypes());

    /// <param name="records">The classes among which a type name in the JSON is looked up.</param>
    public static JsonSerializerSettings SettingsFor(IEnumerable<Type> records) => new()
    {
        ContractResolver = new SavedMembers(),
        Converters = { new WallClockDates(), new Pairs() },
        DateParseHandling = DateParseHandling.None,
        NullValueHandling = NullValueHandling.Ignore,
        TypeNameHandling = TypeNameHandling.Auto,
        SerializationBinder = new LegacyMilestoneSerializationBinder(records),
    };

    public static string Write(object record) => JsonConvert.SerializeObject(record, record.GetType(), Settings);

    /// <exception cref="JsonException">The text is not a valid record of that type.</exception>
    public static object Read(Type type, string json)
    {
        try
        {
            var record = JsonConvert.DeserializeObject(json, type, Settings) ?? throw new JsonException("There is no record in it.");
            // JSON allows values that no file can contain, such as null in a list. Writing the record finds them.
            Storage.ToBytes(record);
            return record is ICheckedRecord { IsPossible: false } ? throw new JsonException("No game gets there.") : record;
        }
        catch (Exception e) when (e is not JsonException)
        {
            throw new JsonException(e.Message, e);
        }
    }

    /// <summary>
    /// Whether this version of the game has all kinds of records that the JSON names and, if asked for, all their members. Other faults are only
    /// found by <see cref="Read"/>.
    /// </summary>
    public static bool Knows(Type type, string json, bool allMembers)
    {
        var isKnown = true;
        var serializer = JsonSerializer.Create(Settings);
        serializer.MissingMemberHandling = allMembers ? MissingMemberHandling.Error : MissingMemberHandling.Ignore;
        serializer.Error += (_, error) =>
        {
            for (var cause = error.ErrorContext.Error; cause is not null; cause = cause.InnerException)
                isKnown &= cause is not UnknownRecordException && !cause.Message.StartsWith("Could not find member", StringComparison.Ordinal);
            error.ErrorContext.Handled = true;
        };
        using var reader = new JsonTextReader(new StringReader(json));
        serializer.Deserialize(reader, type);
        return isKnown;
    }

    private sealed class SavedMembers : DefaultContractResolver
    {
        private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

        // Only dictionaries with text keys can be JSON objects without loss. Others become lists of pairs.
        protected override JsonContract CreateContract(Type type) =>
            IsRecord(type) ? CreateObjectContract(type)
            : type.IsAssignableTo(typeof(IDictionary)) && type.GenericTypeArguments is [var key, _] && key != typeof(string) ? CreateArrayContract(type)
            : base.CreateContract(type);

        protected override JsonObjectContract CreateObjectContract(Type type)
        {
            var contract = base.CreateObjectContract(type);
            if (!IsRecord(type) || type.IsAbstract)
                return contract;
            var hasConstructor = type.GetConstructor(Own, []) is not null && !type.GetCustomAttribute<ProtoContractAttribute>()!.SkipConstructor;
            contract.DefaultCreator = () => hasConstructor ? Activator.CreateInstance(type, nonPublic: true)! : RuntimeHelpers.GetUninitializedObject(type);
            contract.DefaultCreatorNonPublic = false;
            return contract;
        }

        protected override IList<JsonProperty> CreateProperties(Type type, MemberSerialization serialization)
        {
            if (!IsRecord(type))
                return base.CreateProperties(type, serialization);
            var properties = new List<JsonProperty>();
            for (var level = type; level is not null; level = level.BaseType)
                properties.InsertRange(0, level.GetMembers(Own).Where(static member => member.IsDefined(typeof(ProtoMemberAttribute))).Select(Saved));
            return properties;
        }

        private static bool IsRecord(Type type) => !type.IsEnum && type.IsDefined(typeof(ProtoContractAttribute), inherit: false);

        private JsonProperty Saved(MemberInfo member)
        {
            var property = CreateProperty(member, MemberSerialization.OptOut);
            property.Readable = true;
            property.Writable = member is not PropertyInfo { CanWrite: false };
            property.ValueProvider = new ReflectionValueProvider(member);
            // Values that a constructor adds to a list must not remain beside the saved ones.
            property.ObjectCreationHandling = property.Writable ? ObjectCreationHandling.Replace : ObjectCreationHandling.Reuse;
            return property;
        }
    }

    /// <summary>
    /// Writes each entry of a dictionary as [key, value]. In the usual format of JSON, keys that are dates would not be converted correctly.
    /// </summary>
    private sealed class Pairs : JsonConverter
    {
        public override bool CanConvert(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(KeyValuePair<,>);

        public override void WriteJson(JsonWriter writer, object? pair, JsonSerializer serializer)
        {
            writer.WriteStartArray();
            foreach (var part in ((string[])["Key", "Value"]).Select(name => pair!.GetType().GetProperty(name)!))
                serializer.Serialize(writer, part.GetValue(pair), part.PropertyType);
            writer.WriteEndArray();
        }

        public override object? ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer) =>
            Activator.CreateInstance(type, [.. JArray.Load(reader).Zip(type.GenericTypeArguments, (part, partType) => part.ToObject(partType, serializer))]);
    }

    /// <summary>
    /// Converts dates for the cloud save. A local date keeps its time of day even if it is read in another time zone, as in a save file.
    /// </summary>
    private sealed class WallClockDates : JsonConverter
    {
        private const string Format = "yyyy-MM-dd'T'HH:mm:ss.FFFFFFF", Utc = "Z", Local = " local";

        public override bool CanConvert(Type type) => type == typeof(DateTime) || type == typeof(DateTime?);

        public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
        {
            var date = (DateTime)value!;
            writer.WriteValue(date.ToString(Format, CultureInfo.InvariantCulture) + date.Kind switch { DateTimeKind.Utc => Utc, DateTimeKind.Local => Local, _ => "" });
        }

        public override object ReadJson(JsonReader reader, Type type, object? existing, JsonSerializer serializer)
        {
            var text = reader.Value as string ?? "";
            var (kind, mark) = text.EndsWith(Utc) ? (DateTimeKind.Utc, Utc) : text.EndsWith(Local) ? (DateTimeKind.Local, Local) : (DateTimeKind.Unspecified, "");
            return DateTime.SpecifyKind(DateTime.ParseExact(text[..^mark.Length], Format, CultureInfo.InvariantCulture), kind);
        }
    }
}
