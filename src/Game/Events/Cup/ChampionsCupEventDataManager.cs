using Lumora.Data;
using ProtoBuf;
using static Lumora.Events.ChampionsCupEventConfig;
using static Lumora.Events.MergeCatchEventDataManager;

namespace Lumora.Events;

/// <summary>
/// The saved state of the cup: the season that the player has joined, the neighbours in it, and the leagues of seasons whose results wait.
/// </summary>
public sealed class ChampionsCupEventDataManager : SingletonCloudSavableDataManager<ChampionsCupEventDataManager, ChampionsCupEventDataManager.ChampionsCupEventData>
{
    [ProtoContract]
    public sealed class ChampionsCupEventData
    {
        [ProtoMember(1)] public int BoughtCupLots;
        [ProtoMember(2)] public bool IsStartScreenSeen;
        /// <summary>
        /// The player's leagues, the oldest first. The last one is that of the present season, the others belong to results that wait.
        /// </summary>
        [ProtoMember(3)] public List<LeagueType> PreviousLeagues = [];
        [ProtoMember(4)] public BotsData BotsData = new();
        /// <summary>The end of the season that was joined last. Like all times of the cup it is in UTC.</summary>
        [ProtoMember(5)] public DateTime EndTime = DateTime.MinValue;
        [ProtoMember(6)] public bool IsJoinDenialRequested;
        [ProtoMember(7)] public DateTime JoinDenialExpireTime = DateTime.MaxValue;
        /// <summary>The id of a purchase of cups that the score keeper has not confirmed yet. Empty when there is none.</summary>
        [ProtoMember(8)] public string Trade = "";
        /// <summary>
        /// The player's id at the keeper of this season's scores. The game itself and each server use different ids. Empty in older saves.
        /// </summary>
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
    /// <summary>The league of the oldest result that waits or, if none does, of the present season. Null before the first season.</summary>
    public static LeagueType? PreviousLeagueType => Record.PreviousLeagues is [var oldest, ..] ? oldest : null;
    /// <summary>Whether the result of an earlier season waits.</summary>
    public static bool HasPlayedBefore => Record.PreviousLeagues.Count > 1;

    private static ChampionsCupEventData Record => Instance.Data;

    /// <summary>
    /// Begins a season. The leagues are kept and everything else is reset. If the same season is joined again,
    /// as on another server, only its new league is kept.
    /// </summary>
    public static void StartNewEvent(LeagueType leagueType, DateTime endTimeUtc)
    {
        var earlier = Record.PreviousLeagues.SkipLast(Record.EndTime == endTimeUtc ? 1 : 0);
        Instance.Data = new() { PreviousLeagues = [.. earlier, leagueType], EndTime = endTimeUtc, PlayerId = Record.PlayerId };
        Instance.Save();
    }

    /// <summary>Whether the player has joined the saved season at another score keeper, as when a server has been added or removed since.</summary>
    public static bool IsElsewhere(string? playerId) => Record.PlayerId.Length > 0 && Record.PlayerId != playerId;

    /// <summary>
    /// Notes at which score keeper the player takes part. If it is a new one, the season at the former one is dropped together with its league.
    /// </summary>
    /// <param name="hasResults">Whether results of earlier seasons wait. Their leagues are kept then.</param>
    public static void MoveTo(string playerId, bool hasResults) => Change(record =>
    {
        if (IsElsewhere(playerId))
            (record.PreviousLeagues, record.EndTime) = (hasResults ? [.. record.PreviousLeagues.SkipLast(1)] : [], DateTime.MinValue);
        record.PlayerId = playerId;
    });

    public static ChampionsCupEventData GetCopy() => (ChampionsCupEventData)Storage.FromBytes(typeof(ChampionsCupEventData), Storage.ToBytes(Record));

    /// <summary>Restores a season that a wrong date had ended.</summary>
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
