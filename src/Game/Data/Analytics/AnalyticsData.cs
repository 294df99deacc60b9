using ProtoBuf;

namespace Lumora.Data;

[ProtoContract]
public sealed class AnalyticsData
{
    [ProtoMember(1)] public bool IsTriggersForceUnlocked;
    [ProtoMember(5)] public List<MilestonePairData> MilestoneDataPairs = [];
    /// <summary>How often energy was spent since this number was last reported.</summary>
    [ProtoMember(6)] public int EnergySpentContext;
    [ProtoMember(7)] public BattlePassAnalyticsData BattlePassData = new();
    /// <summary>The orders that were delivered on each board, by the board's id.</summary>
    [ProtoMember(9), ProtoMap(DisableMap = true)] public Dictionary<string, MergeTaskData> MergeTaskData = [];
    [ProtoMember(10)] public int BurstBubblesCount;
    [ProtoMember(11)] public int UnlockedWebCount;
    [ProtoMember(12)] public int SoldTokensCount;
    [ProtoMember(13)] public int DiscardedTokensCount;
    /// <summary>How often the player has skipped or fast-forwarded a scene, a chat or a video.</summary>
    [ProtoMember(14)] public int RewindEpisodesCount;
}

/// <summary>The numbers that reports contain about the delivered orders of one board.</summary>
[ProtoContract]
public sealed class MergeTaskData
{
    [ProtoMember(1)] public string LastCompletedTaskId = "";
    /// <summary>How many orders have paid each currency. An order that pays a currency twice counts twice.</summary>
    [ProtoMember(2), ProtoMap(DisableMap = true)] public Dictionary<Currency, int> CompletedTasksCounts = [];
}

/// <summary>The numbers that reports contain about one season of the Lantern Club.</summary>
[ProtoContract]
public sealed class BattlePassAnalyticsData
{
    [ProtoMember(1)] public int Index;
    /// <summary>How each level of the club was reached: "free", "quest" or "gems".</summary>
    [ProtoMember(2), ProtoMap(DisableMap = true)] public Dictionary<int, string> Incomes = [];
    /// <summary>Whether the end of the season has been reported.</summary>
    [ProtoMember(3)] public bool IsFinished;
    [ProtoMember(4)] public int ExtraRewardsReached;
    [ProtoMember(5)] public int ExtraRewardsClaimed;
}
