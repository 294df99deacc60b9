using ProtoBuf;

namespace Lumora.Story;

/// <summary>The saved progress of the player in one story.</summary>
[ProtoContract]
public sealed class EpisodeData
{
    [ProtoMember(1)] public string Id = "";
    [ProtoMember(2)] public Person Person;
    [ProtoMember(3)] public bool IsCompleted;
    /// <summary>Whether the story was bought as a whole.</summary>
    [ProtoMember(4)] public bool IsPurchased;
    /// <summary>The choices that the player has seen, by the index of their stage.</summary>
    [ProtoMember(5), ProtoMap(DisableMap = true)] public Dictionary<int, ChoiceData>? ChoiceDatas;
    [ProtoMember(6)] public bool IsChoicesRewardCollected;
    /// <summary>The id of the outfit that was chosen in the story.</summary>
    [ProtoMember(7)] public string? Skin;
    [ProtoMember(8)] public HashSet<int> CompletedSlices = [];
    [ProtoMember(9)] public HashSet<int> PurchasedSlices = [];
    [ProtoMember(10)] public bool HasAdditionalSkin;
    // The number 11 was taken by an earlier version.
    /// <summary>The tools that the player has bought for the story's mini-game, until a run of the story is completed.</summary>
    [ProtoMember(12)] public HashSet<string> PaidTools = [];

    [ProtoContract]
    public sealed class ChoiceData
    {
        [ProtoMember(1)] public int ChoicesAmount;
        [ProtoMember(2)] public HashSet<int> ViewedChoices = [];
    }
}
