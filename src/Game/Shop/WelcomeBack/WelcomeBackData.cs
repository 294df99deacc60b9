using ProtoBuf;

namespace Lumora.Shop;

/// <summary>The player's last absence, from the exit to the entry in local time. A new player has the latest possible date in both fields, and so no
/// absence.</summary>
[ProtoContract]
public sealed class WelcomeBackData
{
    [ProtoMember(1)] public DateTime LastExitTime = DateTime.MaxValue;
    [ProtoMember(2)] public DateTime LastEnterTime = DateTime.MaxValue;
    /// <summary>How often each gift was collected, by its number of days.</summary>
    [ProtoMember(3), ProtoMap(DisableMap = true)] public Dictionary<int, int> TriggerDays = [];
}
