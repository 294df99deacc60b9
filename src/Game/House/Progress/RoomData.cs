using ProtoBuf;

namespace Lumora.House;

[ProtoContract]
public sealed class RoomData
{
    [ProtoMember(1)] public bool IsUnlocked;
    /// <summary>By the id of the task that chooses it.</summary>
    [ProtoMember(2), ProtoMap(DisableMap = true)] public Dictionary<string, FurnitureData> Furniture = [];
    [ProtoMember(3)] public bool IsCompleted;
    /// <summary>The completed tasks; for furniture with the option that was chosen.</summary>
    [ProtoMember(4), ProtoMap(DisableMap = true)] public Dictionary<string, int> TaskResults = [];
    /// <summary>Up to here, from 0 to 1, the rewards have been paid.</summary>
    [ProtoMember(5)] public float Progress;
    /// <summary>The ids of collected rewards.</summary>
    [ProtoMember(6)] public HashSet<string> CollectedTasks = [];
}

[ProtoContract]
public sealed class FurnitureData
{
    [ProtoMember(1)] public int SelectedSkin;
    [ProtoMember(2)] public HashSet<int> PurchasedSkins = [];
}
