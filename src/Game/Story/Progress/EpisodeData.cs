using ProtoBuf;

namespace Lumora.Story;

/// <summary>How far the player has come in one story.</summary>
[ProtoContract]
public sealed class EpisodeData
{
    [ProtoMember(1)] public string Id = "";
    [ProtoMember(2)] public Person Person;
    [ProtoMember(3)] public bool IsCompleted;
    /// <summary>As a whole.</summary>
    [ProtoMember(4)] public bool IsPurchased;
    /// <summary>By the index of the stage.</summary>
    [ProtoMember(5), ProtoMap(DisableMap = true)] public Dictionary<int, ChoiceData>? ChoiceDatas;
    [ProtoMember(6)] public bool IsChoicesRewardCollected;
    /// <summary>The look chosen in it.</summary>
    [ProtoMember(7)] public string? Skin;
    [ProtoMember(8)] public HashSet<int> CompletedSlices = [];
    [ProtoMember(9)] public HashSet<int> PurchasedSlices = [];
    [ProtoMember(10)] public bool HasAdditionalSkin;
    /// <summary>The next run begins there, without the chat before it.</summary>
    [ProtoMember(11)] public bool IsOutfitReached;
    /// <summary>What she has bought for the game before the outfits. It is hers until she has reached them.</summary>
    [ProtoMember(12)] public HashSet<string> PaidTools = [];

    [ProtoContract]
    public sealed class ChoiceData
    {
        [ProtoMember(1)] public int ChoicesAmount;
        [ProtoMember(2)] public HashSet<int> ViewedChoices = [];
    }
}
