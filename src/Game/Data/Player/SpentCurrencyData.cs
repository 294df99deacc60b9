using ProtoBuf;

namespace Lumora.Data;

/// <summary>The totals of each currency that the player has ever spent.</summary>
[ProtoContract]
public sealed class SpentCurrencyData
{
    [ProtoMember(1)] public int Gems;
    [ProtoMember(2)] public int Stars;
    [ProtoMember(3)] public int Bucks;
    [ProtoMember(4)] public int Energy;
    [ProtoMember(5)] public int Cups;
}
