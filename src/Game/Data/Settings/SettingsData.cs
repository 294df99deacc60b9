/*
 * Holds the saved settings as protobuf members, each of which starts switched on.
 */
using ProtoBuf;

namespace Lumora.Data;

[ProtoContract]
public sealed class SettingsData
{
    [ProtoMember(1)] public bool Sound = true;
    [ProtoMember(2)] public bool Music = true;
    [ProtoMember(3)] public bool Vibration = true;
    [ProtoMember(4)] public bool Notifications = true;
}
