using Newtonsoft.Json;
using ProtoBuf;

namespace Lumora.Meta;

/// <summary>The reward of a mission: a currency, tokens, both or nothing.</summary>
[ProtoContract]
public sealed class MissionRewardData
{
    [ProtoMember(1)] public ProtoGameResource GameResource = new();
    [ProtoMember(2)] public List<MissionTokenData> Tokens = [];

    [JsonIgnore] public bool HasRewards => GameResource.Currency != Currency.Unknown || Tokens.Count > 0;
}
