using System.Reflection;
using Newtonsoft.Json.Serialization;
using ProtoBuf;

namespace Lumora.Online;

/// <summary>
/// The classes that a cloud save may name: those that a save file tells apart by a tag, which are the states of tokens
/// and the milestones. A milestone of a kind that is gone reads as a plain one.
/// </summary>
internal sealed class LegacyMilestoneSerializationBinder(IEnumerable<Type> records) : ISerializationBinder
{
    private const string Milestone = "MilestoneData";

    private readonly Dictionary<string, Type> _known = records
        .Where(static type => type.IsDefined(typeof(ProtoIncludeAttribute), inherit: false))
        .SelectMany(static type => type.GetCustomAttributes<ProtoIncludeAttribute>(inherit: false).Select(static tag => tag.KnownType).Append(type))
        .Distinct()
        .ToDictionary(static type => type.Name);

    public void BindToName(Type serializedType, out string? assemblyName, out string? typeName) => (assemblyName, typeName) = (null, serializedType.Name);

    public Type BindToType(string? assemblyName, string typeName) =>
        _known.GetValueOrDefault(typeName.Split('.', '+')[^1])
        ?? (typeName.EndsWith(Milestone, StringComparison.Ordinal) ? _known.GetValueOrDefault(Milestone) : null)
        ?? throw new UnknownRecordException($"{typeName} is no saved record.");
}
