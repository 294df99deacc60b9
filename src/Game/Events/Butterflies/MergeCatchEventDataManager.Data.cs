using Lumora.Merge;
using ProtoBuf;

namespace Lumora.Events;

// Times are the readings of the player's clock, stored as if they were UTC.
public sealed partial class MergeCatchEventDataManager
{
    [ProtoContract]
    public sealed class ButterflyEventData
    {
        /// <summary>When the event's present run began. 0 before the first run.</summary>
        [ProtoMember(1)] public long StartTime;
        [ProtoMember(2)] public int CollectedButterflies;
        /// <summary>The tokens on the board on which butterflies sit.</summary>
        [ProtoMember(3)] public List<OccupiedTokenData> OccupiedTokens = [];
        [ProtoMember(4)] public bool IsStartScreenSeen;
        [ProtoMember(6)] public TrophyRoadData TrophyRoadData = new();
        [ProtoMember(7)] public LeaderboardData LeaderboardData = new();
        /// <summary>When the event's feature was first found to be unlocked. 0 when it never was.</summary>
        [ProtoMember(8)] public long UnlockTime;
        /// <summary>How much all butterflies of this run together have counted or can still count. Those that were lost are left out.</summary>
        [ProtoMember(9)] public int TotalFieldScore;
        [ProtoMember(10)] public bool GoldenTicketBought;
        [ProtoMember(11)] public bool StartedByCalendar;
        [ProtoMember(12)] public string EventId = "";
        [ProtoMember(13)] public long EndTime;
    }

    [ProtoContract]
    public sealed class OccupiedTokenData
    {
        /// <summary>
        /// The record of the token on which the butterfly sits. It is the board's own object, so it stays right when the token moves.
        /// </summary>
        [ProtoMember(1)] public TokenData TokenData = new();
        [ProtoMember(2)] public bool IsScoreDoubled;

        public OccupiedTokenData() { }
        public OccupiedTokenData(TokenData tokenData, bool isScoreDoubled) => (TokenData, IsScoreDoubled) = (tokenData, isScoreDoubled);

        public override string ToString() => $"{TokenData} Doubled: {IsScoreDoubled}";
    }

    [ProtoContract]
    public sealed class TrophyRoadData
    {
        /// <summary>The levels whose rewards the player has received, in that order.</summary>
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

    /// <summary>
    /// One of the neighbours on an event's leaderboard, who are played by the game. <see cref="LeaderboardBots"/> raises their scores.
    /// </summary>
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
