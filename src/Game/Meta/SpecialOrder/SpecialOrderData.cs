using ProtoBuf;

namespace Lumora.Meta;

/// <summary>How far the hunt for the missing cat has come.</summary>
[ProtoContract]
public sealed class SpecialOrderData
{
    [ProtoMember(1)] public bool EpisodeCompleted;
    [ProtoMember(2)] public bool RewardCollected;
}
