using System.Reflection;
using Newtonsoft.Json.Serialization;
using ProtoBuf;

namespace Lumora.Online;

/// <summary>
/// Lists the classes that a cloud save may name, which are the saved states of tokens and the milestones. No other class is ever created from its
/// text. A milestone of a kind that no longer exists is read as a plain one.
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
