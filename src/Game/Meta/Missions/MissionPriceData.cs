using Lumora.Merge;
using ProtoBuf;

namespace Lumora.Meta;

/// <summary>The currency if it names one, or else the tokens. With <see cref="TokenType.Unavailable"/> there too, the mission is free.</summary>
[ProtoContract]
public sealed class MissionPriceData
{
    [ProtoMember(1)] public ProtoGameResource GameResource = new();
    [ProtoMember(2)] public MissionTokenData Token = new() { TokenType = TokenType.Unavailable };
}
