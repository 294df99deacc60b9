using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using ProtoBuf;

namespace Lumora.Merge;

/// <summary>A token's states in a cloud save. Each names its class, and can name none but those of the board file.</summary>
internal sealed class ModifiersJsonConverter : JsonConverter<List<BaseTokenModifier>>
{
    private const string ClassMember = "$type";

    private static readonly Dictionary<string, Type> Kinds = KindsOf(typeof(BaseTokenModifier)).ToDictionary(static kind => kind.Name);

    public override void WriteJson(JsonWriter writer, List<BaseTokenModifier>? value, JsonSerializer serializer)
    {
        writer.WriteStartArray();
        foreach (var modifier in value ?? [])
        {
            var json = JObject.FromObject(modifier, serializer);
            json.AddFirst(new JProperty(ClassMember, modifier.GetType().Name));
            json.WriteTo(writer);
        }
        writer.WriteEndArray();
    }

    public override List<BaseTokenModifier> ReadJson(JsonReader reader, Type objectType, List<BaseTokenModifier>? existingValue, bool hasExistingValue, JsonSerializer serializer)
    {
        var modifiers = new List<BaseTokenModifier>();
        foreach (var json in JToken.Load(reader).OfType<JObject>())
        {
            // A namespace before the name and an assembly behind it mean nothing.
            var name = json[ClassMember]?.ToString().Split(',')[0].Split('.')[^1] ?? "";
            json.Remove(ClassMember);
            if (Kinds.TryGetValue(name, out var kind))
                modifiers.Add((BaseTokenModifier)json.ToObject(kind, serializer)!);
            else
                Log.Warning($"[Board] Dropped the unknown token state {name}");
        }
        return modifiers;
    }

    private static IEnumerable<Type> KindsOf(Type type) =>
        type.GetCustomAttributes<ProtoIncludeAttribute>(inherit: false).SelectMany(static tag => KindsOf(tag.KnownType).Prepend(tag.KnownType));
}
