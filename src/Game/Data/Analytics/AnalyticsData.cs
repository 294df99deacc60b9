using ProtoBuf;

namespace Lumora.Data;

[ProtoContract]
public sealed class AnalyticsData
{
    [ProtoMember(1)] public bool IsTriggersForceUnlocked;
    [ProtoMember(5)] public List<MilestonePairData> MilestoneDataPairs = [];
    /// <summary>How often energy was spent since a report last told it.</summary>
    [ProtoMember(6)] public int EnergySpentContext;
    [ProtoMember(7)] public BattlePassAnalyticsData BattlePassData = new();
    /// <summary>By the board's id.</summary>
    [ProtoMember(9), ProtoMap(DisableMap = true)] public Dictionary<string, MergeTaskData> MergeTaskData = [];
    [ProtoMember(10)] public int BurstBubblesCount;
    [ProtoMember(11)] public int UnlockedWebCount;
    [ProtoMember(12)] public int SoldTokensCount;
    [ProtoMember(13)] public int DiscardedTokensCount;
    /// <summary>Everything of a story that was skipped or wound on.</summary>
    [ProtoMember(14)] public int RewindEpisodesCount;
}

/// <summary>The delivered orders of one board.</summary>
[ProtoContract]
public sealed class MergeTaskData
{
    [ProtoMember(1)] public string LastCompletedTaskId = "";
    /// <summary>By what they paid. One that paid a currency twice counts twice.</summary>
    [ProtoMember(2), ProtoMap(DisableMap = true)] public Dictionary<Currency, int> CompletedTasksCounts = [];
}

/// <summary>One season of the Lantern Club.</summary>
[ProtoContract]
public sealed class BattlePassAnalyticsData
{
    [ProtoMember(1)] public int Index;
    /// <summary>How each level was reached.</summary>
    [ProtoMember(2), ProtoMap(DisableMap = true)] public Dictionary<int, string> Incomes = [];
    /// <summary>Reported as finished.</summary>
    [ProtoMember(3)] public bool IsFinished;
    [ProtoMember(4)] public int ExtraRewardsReached;
    [ProtoMember(5)] public int ExtraRewardsClaimed;
}
