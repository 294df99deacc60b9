using ProtoBuf;

namespace Lumora.Meta;

/// <summary>The player's progress with the episode about the missing cat.</summary>
[ProtoContract]
public sealed class SpecialOrderData
{
    [ProtoMember(1)] public bool EpisodeCompleted;
    [ProtoMember(2)] public bool RewardCollected;
}
