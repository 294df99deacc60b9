using ProtoBuf;

namespace Lumora.Shop;

[ProtoContract]
public sealed class GiftMarathonData
{
    [ProtoMember(1)] public int CurrentGiftIndex;
    /// <summary>By place in the chain, for this pass through it.</summary>
    [ProtoMember(2), ProtoMap(DisableMap = true)] public Dictionary<int, int> GiftPurchasedCount = [];
    /// <summary>Of the latest marathon that has opened.</summary>
    [ProtoMember(3)] public DateTime EndTime;
    [ProtoMember(4)] public bool TutorialPopupWasShown;
    [ProtoMember(5)] public bool GiftWasClicked;
}
