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
    // 11 was taken by an earlier version.
    /// <summary>What the player has bought for the story's mini-game, until a run of the story is completed.</summary>
    [ProtoMember(12)] public HashSet<string> PaidTools = [];

    [ProtoContract]
    public sealed class ChoiceData
    {
        [ProtoMember(1)] public int ChoicesAmount;
        [ProtoMember(2)] public HashSet<int> ViewedChoices = [];
    }
}
