using ProtoBuf;

namespace Lumora.Merge;

/// <summary>The part of an order's reward that is an amount of one currency.</summary>
[ProtoContract]
public sealed class BaseTaskRewardData
{
    [ProtoMember(1)] public Currency CurrencyType;
    [ProtoMember(2)] public int Amount;
}
