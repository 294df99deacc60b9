using Lumora.Data;
using ProtoBuf;
using static Lumora.Events.ChampionsCupEventConfig;
using static Lumora.Events.MergeCatchEventDataManager;

namespace Lumora.Events;

/// <summary>What the cup remembers: the season that she has joined, the neighbours in it, and the leagues whose results wait.</summary>
public sealed class ChampionsCupEventDataManager : SingletonCloudSavableDataManager<ChampionsCupEventDataManager, ChampionsCupEventDataManager.ChampionsCupEventData>
{
    [ProtoContract]
    public sealed class ChampionsCupEventData
    {
        [ProtoMember(1)] public int BoughtCupLots;
        [ProtoMember(2)] public bool IsStartScreenSeen;
        /// <summary>The oldest first. The last one is that of the present season, the others belong to results that wait.</summary>
        [ProtoMember(3)] public List<LeagueType> PreviousLeagues = [];
        [ProtoMember(4)] public BotsData BotsData = new();
        /// <summary>Of the last season joined. UTC, like all moments here.</summary>
        [ProtoMember(5)] public DateTime EndTime = DateTime.MinValue;
        [ProtoMember(6)] public bool IsJoinDenialRequested;
        [ProtoMember(7)] public DateTime JoinDenialExpireTime = DateTime.MaxValue;
        /// <summary>The deal that she is buying, until the keeper has said whether its cups count.</summary>
        [ProtoMember(8)] public string Trade = "";
        /// <summary>Whom the keeper of this season's scores calls her: the town and each server have names of their own. Empty in older saves.</summary>
        [ProtoMember(9)] public string PlayerId = "";
    }

    [ProtoContract]
    public sealed class BotsData
    {
        [ProtoMember(1)] public long LastBotsUpdateTime;
        [ProtoMember(2)] public int LastBotsUpdatePlayerScore;
        [ProtoMember(3)] public List<LeaderboardBotData> Bots = [];
    }

    public static int BoughtCupLots => Record.BoughtCupLots;
    public static bool IsStartScreenSeen => Record.IsStartScreenSeen;
    public static bool IsJoinDenialRequested => Record.IsJoinDenialRequested;
    public static DateTime JoinDenialExpireTime => Record.JoinDenialExpireTime;
    public static DateTime LastEndDate => Record.EndTime;
    public static string Trade => Record.Trade;
    public static long LastLeaderboardBotsUpdateTime => Record.BotsData.LastBotsUpdateTime;
    public static int LastLeaderboardBotsUpdatePlayerScore => Record.BotsData.LastBotsUpdatePlayerScore;
    public static List<LeaderboardBotData> LeaderboardBotsData => Record.BotsData.Bots;
    /// <summary>That of the oldest result that waits, or of the present season when none does.</summary>
    public static LeagueType? PreviousLeagueType => Record.PreviousLeagues is [var oldest, ..] ? oldest : null;
    /// <summary>There is a season before the present one whose result waits.</summary>
    public static bool HasPlayedBefore => Record.PreviousLeagues.Count > 1;

    private static ChampionsCupEventData Record => Instance.Data;

    /// <summary>The leagues stay, all else begins anew. A season that she enters once more, as on another server, has one league.</summary>
    public static void StartNewEvent(LeagueType leagueType, DateTime endTimeUtc)
    {
        var earlier = Record.PreviousLeagues.SkipLast(Record.EndTime == endTimeUtc ? 1 : 0);
        Instance.Data = new() { PreviousLeagues = [.. earlier, leagueType], EndTime = endTimeUtc, PlayerId = Record.PlayerId };
        Instance.Save();
    }

    /// <summary>Whether she has joined this season among others than these, as before a server was added or taken away.</summary>
    public static bool IsElsewhere(string? playerId) => Record.PlayerId.Length > 0 && Record.PlayerId != playerId;

    /// <summary>The season that she leaves has no result here, and no league.</summary>
    /// <param name="hasResults">Of earlier seasons, which keep theirs.</param>
    public static void MoveTo(string playerId, bool hasResults) => Change(record =>
    {
        if (IsElsewhere(playerId))
            (record.PreviousLeagues, record.EndTime) = (hasResults ? [.. record.PreviousLeagues.SkipLast(1)] : [], DateTime.MinValue);
        record.PlayerId = playerId;
    });

    public static ChampionsCupEventData GetCopy() => (ChampionsCupEventData)Storage.FromBytes(typeof(ChampionsCupEventData), Storage.ToBytes(Record));

    /// <summary>Back into the season that a wrong date had ended.</summary>
    public static void ReturnTo(ChampionsCupEventData season)
    {
        Instance.Data = season;
        Instance.Save();
    }

    public static void SetEndDate(DateTime endTimeUtc) => Change(record => record.EndTime = endTimeUtc);
    public static void OnCupLotBought() => Change(static record => (record.BoughtCupLots, record.Trade) = (record.BoughtCupLots + 1, ""));
    public static void SetTrade(string trade) => Change(record => record.Trade = trade);
    public static void OnStartScreenSeen() => Change(static record => record.IsStartScreenSeen = true);
    public static void SetDenialRequestStatus(bool isRequested) => Change(record => record.IsJoinDenialRequested = isRequested);
    public static void SetDenialExpireTime(DateTime date) => Change(record => record.JoinDenialExpireTime = date);

    public static void OnLeagueResultClaimed()
    {
        if (Record.PreviousLeagues.Count > 0)
            Change(static record => record.PreviousLeagues.RemoveRange(0, record.PreviousLeagues.Count - 1));
    }

    public static void OnLeaderboardBotsUpdated(DateTime updateTime, int playerScore, List<LeaderboardBotData> bots) =>
        Change(record => record.BotsData = new() { LastBotsUpdateTime = DateTimeConverter.ToTimestamp(updateTime), LastBotsUpdatePlayerScore = playerScore, Bots = bots });

    private static void Change(Action<ChampionsCupEventData> change)
    {
        change(Record);
        Instance.Save();
    }
}
