using Lumora.Data;
using ProtoBuf;
using static Lumora.Events.ChampionsCupEventConfig;
using static Lumora.Events.MergeCatchEventDataManager;

namespace Lumora.Events;

/// <summary>
/// The saved state of the cup: the season that the player has joined, the neighbours who take part, and the leagues of earlier seasons whose results
/// the player has not claimed yet.
/// </summary>
public sealed class ChampionsCupEventDataManager : SingletonCloudSavableDataManager<ChampionsCupEventDataManager, ChampionsCupEventDataManager.ChampionsCupEventData>
{
    [ProtoContract]
    public sealed class ChampionsCupEventData
    {
        [ProtoMember(1)] public int BoughtCupLots;
        [ProtoMember(2)] public bool IsStartScreenSeen;
        /// <summary>
        /// The player's leagues, the oldest first. The last one is that of the present season, and the others belong to seasons whose results have
        /// not been claimed.
        /// </summary>
        [ProtoMember(3)] public List<LeagueType> PreviousLeagues = [];
        [ProtoMember(4)] public BotsData BotsData = new();
        /// <summary>The end of the season that the player joined last, in UTC.</summary>
        [ProtoMember(5)] public DateTime EndTime = DateTime.MinValue;
        [ProtoMember(6)] public bool IsJoinDenialRequested;
        [ProtoMember(7)] public DateTime JoinDenialExpireTime = DateTime.MaxValue;
        /// <summary>
        /// The id of a purchase of cups for which the answer of the score keeper (<see cref="ICupKeeper"/>) is still missing. Empty when there is
        /// none.
        /// </summary>
        [ProtoMember(8)] public string Trade = "";
        /// <summary>
        /// The player's id at the score keeper of this season (<see cref="ICupKeeper"/>). The game itself and each server use different ids. Empty in
        /// older saves.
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
    /// <summary>The league to which the oldest unclaimed result belongs or, without one, the present league. Null before the first season.</summary>
    public static LeagueType? PreviousLeagueType => Record.PreviousLeagues is [var oldest, ..] ? oldest : null;
    /// <summary>Whether the player has not claimed the result of an earlier season yet.</summary>
    public static bool HasPlayedBefore => Record.PreviousLeagues.Count > 1;

    private static ChampionsCupEventData Record => Instance.Data;

    /// <summary>
    /// Begins a season with new scores. The list of leagues is kept. If the player joins the same season again, as on another server, only the new
    /// league is kept for it.
    /// </summary>
    public static void StartNewEvent(LeagueType leagueType, DateTime endTimeUtc)
    {
        var earlier = Record.PreviousLeagues.SkipLast(Record.EndTime == endTimeUtc ? 1 : 0);
        Instance.Data = new() { PreviousLeagues = [.. earlier, leagueType], EndTime = endTimeUtc, PlayerId = Record.PlayerId };
        Instance.Save();
    }

    /// <summary>
    /// Whether the saved season was joined at another score keeper (<see cref="ICupKeeper"/>), as when a server has been added or removed since.
    /// </summary>
    public static bool IsElsewhere(string? playerId) => Record.PlayerId.Length > 0 && Record.PlayerId != playerId;

    /// <summary>
    /// Saves at which score keeper (<see cref="ICupKeeper"/>) the player takes part now. If it is another one than before, the season that was joined
    /// there is dropped together with its league.
    /// </summary>
    /// <param name="hasResults">Whether results of earlier seasons wait. Their leagues are kept then.</param>
    public static void MoveTo(string playerId, bool hasResults) => Change(record =>
    {
        if (IsElsewhere(playerId))
            (record.PreviousLeagues, record.EndTime) = (hasResults ? [.. record.PreviousLeagues.SkipLast(1)] : [], DateTime.MinValue);
        record.PlayerId = playerId;
    });

    public static ChampionsCupEventData GetCopy() => (ChampionsCupEventData)Storage.FromBytes(typeof(ChampionsCupEventData), Storage.ToBytes(Record));

    /// <summary>Restores a season that had been ended because the device's date was wrong.</summary>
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
