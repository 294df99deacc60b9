using ProtoBuf;

namespace Lumora.House;

[ProtoContract]
public sealed class HouseData
{
    /// <summary>From the time when all rooms shared this file. Empty after the migration.</summary>
    [ProtoMember(1), ProtoMap(DisableMap = true)] public Dictionary<Room, RoomData> RoomDatas = [];
    [ProtoMember(2)] public Room CurrentRoom = Room.Placeholder;
}
