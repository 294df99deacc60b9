using ProtoBuf;

namespace Lumora.Shop;

/// <summary>The player's last absence, which lies between the two local times. A new player has the largest date in both, and so none.</summary>
[ProtoContract]
public sealed class WelcomeBackData
{
    [ProtoMember(1)] public DateTime LastExitTime = DateTime.MaxValue;
    [ProtoMember(2)] public DateTime LastEnterTime = DateTime.MaxValue;
    /// <summary>How often each gift was collected, by its number of days.</summary>
    [ProtoMember(3), ProtoMap(DisableMap = true)] public Dictionary<int, int> TriggerDays = [];
}
