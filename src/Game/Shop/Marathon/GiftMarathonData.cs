using ProtoBuf;

namespace Lumora.Shop;

[ProtoContract]
public sealed class GiftMarathonData
{
    [ProtoMember(1)] public int CurrentGiftIndex;
    /// <summary>How often each gift was taken, by its place in the chain. It begins anew with each pass through the chain.</summary>
    [ProtoMember(2), ProtoMap(DisableMap = true)] public Dictionary<int, int> GiftPurchasedCount = [];
    /// <summary>The local time at which the latest opened marathon ends.</summary>
    [ProtoMember(3)] public DateTime EndTime;
    [ProtoMember(4)] public bool TutorialPopupWasShown;
    [ProtoMember(5)] public bool GiftWasClicked;
}
