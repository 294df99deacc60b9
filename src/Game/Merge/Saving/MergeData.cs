using Lumora.House;
using Newtonsoft.Json;
using ProtoBuf;

namespace Lumora.Merge;

/// <summary>Everything that one board saves. The field numbers 3, 8 and 9 were used by earlier versions and must not be used again.</summary>
[ProtoContract]
public sealed class MergeData
{
    [ProtoMember(1)] public TokenData[] Tokens = [];
    [ProtoMember(2)] public EnergyData EnergyData = new();
    [ProtoMember(4)] public List<MergeQueueItem> QueueItems = [];
    /// <summary>
    /// The levels of each chain that the player has seen, and those that the player has had. Once the board is loaded, there is an entry for every
    /// chain.
    /// </summary>
    [JsonIgnore] public List<TokenUnlockData> TokenUnlockData = [];
    [ProtoMember(6)] public GridLocksData GridLocksData = new();
    [ProtoMember(7)] public StorageData StorageData = new();
    [ProtoMember(10)] public ParentRechargeRewardData ParentRechargeRewardData = new();
    /// <summary>True for each cell that lies in a locked area.</summary>
    [ProtoMember(11)] public TwoDimensionalArray<bool> GridLocks = new();
    /// <summary>The board's width and height when its save was last adapted to the settings.</summary>
    [ProtoMember(12)] public (int I, int J) SavedGridSize;

    // Only chains that the player has seen are saved. Loading creates the entries of the others anew.
    [ProtoMember(5, Name = nameof(TokenUnlockData)), JsonProperty(nameof(TokenUnlockData))]
    private TokenUnlockData[] UsedUnlockData
    {
        get => [.. TokenUnlockData.Where(static chain => chain.ViewedLevels.Count + chain.UnlockedLevels.Count > 0)];
        set => TokenUnlockData = [.. value];
    }
}

[ProtoContract]
public sealed class TokenUnlockData
{
    [ProtoMember(1)] public TokenType Type;
    /// <summary>The levels of the chain that the player has seen anywhere, even if only as a picture.</summary>
    [ProtoMember(2)] public HashSet<int> ViewedLevels = [];
    /// <summary>The levels of the chain that have been on a board.</summary>
    [ProtoMember(3)] public HashSet<int> UnlockedLevels = [];
}

[ProtoContract]
public sealed class GridLocksData
{
    /// <summary>The rooms whose locked areas have been opened on this board.</summary>
    [ProtoMember(1)] public HashSet<Room> UnlockedRooms = [];
}

[ProtoContract]
public sealed class MergeQueueItem
{
    [ProtoMember(1)] public TokenType Type;
    [ProtoMember(2)] public int Level;
    [ProtoMember(3)] public string? CustomData;
}

[ProtoContract]
public sealed class ParentRechargeRewardData
{
    /// <summary>How many generators the player can still recharge today by watching a video.</summary>
    [ProtoMember(1)] public int AdRechargeDayLimit;
    /// <summary>When the daily counters of recharges start again, in local time.</summary>
    [ProtoMember(2)] public DateTime RechargeRewardResetTime;
    [ProtoMember(3)] public int DailyOpenedCount;
    [ProtoMember(4)] public long FreeRechargeCount;
}
