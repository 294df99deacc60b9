using Lumora.Merge;
using ProtoBuf;

namespace Lumora.Events;

// Moments are clock readings, kept as if they were UTC.
public sealed partial class MergeCatchEventDataManager
{
    [ProtoContract]
    public sealed class ButterflyEventData
    {
        /// <summary>0 before the first run.</summary>
        [ProtoMember(1)] public long StartTime;
        [ProtoMember(2)] public int CollectedButterflies;
        /// <summary>The butterflies on the board.</summary>
        [ProtoMember(3)] public List<OccupiedTokenData> OccupiedTokens = [];
        [ProtoMember(4)] public bool IsStartScreenSeen;
        [ProtoMember(6)] public TrophyRoadData TrophyRoadData = new();
        [ProtoMember(7)] public LeaderboardData LeaderboardData = new();
        /// <summary>When the feature was first seen open. 0 when never.</summary>
        [ProtoMember(8)] public long UnlockTime;
        /// <summary>What the butterflies were worth that have come in this run, without those that were lost.</summary>
        [ProtoMember(9)] public int TotalFieldScore;
        [ProtoMember(10)] public bool GoldenTicketBought;
        [ProtoMember(11)] public bool StartedByCalendar;
        [ProtoMember(12)] public string EventId = "";
        [ProtoMember(13)] public long EndTime;
    }

    [ProtoContract]
    public sealed class OccupiedTokenData
    {
        /// <summary>The board's own record, so that it moves along.</summary>
        [ProtoMember(1)] public TokenData TokenData = new();
        [ProtoMember(2)] public bool IsScoreDoubled;

        public OccupiedTokenData() { }
        public OccupiedTokenData(TokenData tokenData, bool isScoreDoubled) => (TokenData, IsScoreDoubled) = (tokenData, isScoreDoubled);

        public override string ToString() => $"{TokenData} Doubled: {IsScoreDoubled}";
    }

    [ProtoContract]
    public sealed class TrophyRoadData
    {
        /// <summary>The levels that have been paid, in that order.</summary>
        [ProtoMember(1)] public List<int> CollectedRewardIndices = [];
    }

    [ProtoContract]
    public sealed class LeaderboardData
    {
        [ProtoMember(1)] public bool IsRewardReceived;
        [ProtoMember(2)] public long LastBotsUpdateTime;
        [ProtoMember(3)] public int LastBotsUpdatePlayerScore;
        [ProtoMember(4)] public List<LeaderboardBotData> Bots = [];
    }

    /// <summary>A neighbour on a table. How the numbers move her: <see cref="LeaderboardBots"/>.</summary>
    [ProtoContract]
    public sealed class LeaderboardBotData
    {
        [ProtoMember(1)] public string Name = "";
        [ProtoMember(2)] public float Y;
        [ProtoMember(3)] public float Z;
        [ProtoMember(4)] public float A;
        [ProtoMember(5)] public float B;
        [ProtoMember(6)] public int CurrentScore;
    }
}
