using Lumora.Merge;
using ProtoBuf;

namespace Lumora.Meta;

/// <summary>The price of a mission: a currency or, if it names none, tokens. With <see cref="TokenType.Unavailable"/> the mission is free.</summary>
[ProtoContract]
public sealed class MissionPriceData
{
    [ProtoMember(1)] public ProtoGameResource GameResource = new();
    [ProtoMember(2)] public MissionTokenData Token = new() { TokenType = TokenType.Unavailable };
}
