using Lumora.Merge;
using ProtoBuf;

namespace Lumora.Meta;

/// <summary>A number of tokens of one kind. Settings may write it as ["Pie", 3, 2].</summary>
[ProtoContract]
public sealed class MissionTokenData
{
    [ProtoMember(1)] public TokenType TokenType;
    [ProtoMember(2)] public int Level;
    [ProtoMember(3)] public int Amount;
    [ProtoMember(4)] public string? CustomData;
}
