using ProtoBuf;

namespace Lumora.House;

[ProtoContract]
public sealed class HouseData
{
    /// <summary>The records of the rooms from the time when all of them shared this file. Empty after the migration.</summary>
    [ProtoMember(1), ProtoMap(DisableMap = true)] public Dictionary<Room, RoomData> RoomDatas = [];
    [ProtoMember(2)] public Room CurrentRoom = Room.Placeholder;
}
