using ProtoBuf;

namespace Lumora.House;

[ProtoContract]
public sealed class RoomData
{
    [ProtoMember(1)] public bool IsUnlocked;
    /// <summary>The room's furniture, by the id of the task that chooses it.</summary>
    [ProtoMember(2), ProtoMap(DisableMap = true)] public Dictionary<string, FurnitureData> Furniture = [];
    [ProtoMember(3)] public bool IsCompleted;
    /// <summary>The completed tasks by their ids. For furniture the value is the option that was chosen.</summary>
    [ProtoMember(4), ProtoMap(DisableMap = true)] public Dictionary<string, int> TaskResults = [];
    /// <summary>The progress, from 0 to 1, up to which the room's rewards have been paid.</summary>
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
