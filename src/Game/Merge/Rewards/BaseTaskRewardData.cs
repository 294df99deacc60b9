using ProtoBuf;

namespace Lumora.Merge;

/// <summary>An amount of one currency that an order pays.</summary>
[ProtoContract]
public sealed class BaseTaskRewardData
{
    [ProtoMember(1)] public Currency CurrencyType;
    [ProtoMember(2)] public int Amount;
}
