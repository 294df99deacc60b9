using Lumora.Data;
using Lumora.Merge;

namespace Lumora.Events;

/// <summary>The saved state of the butterfly event: the player's count, the butterflies on the board, and the neighbours.</summary>
public sealed partial class MergeCatchEventDataManager : SingletonCloudSavableDataManager<MergeCatchEventDataManager, MergeCatchEventDataManager.ButterflyEventData>
{
    // A hash of the cells with butterflies when they were last saved, which tells whether any has moved since.
    private static int _savedCells;

    /// <summary>
    /// Raised when a butterfly has been caught, with the number before and after. <see cref="MergeCatchEventManager.ButterflyCollected"/> follows
    /// later.
    /// </summary>
    public static event Action<int, int>? ButterflyCollected;
    public static event Action<int>? TrophyRoadRewardCollected;

    public static long StartTime => Record.StartTime;
    public static int CollectedButterflies => Record.CollectedButterflies;
    public static IReadOnlyList<OccupiedTokenData> OccupiedTokens => Record.OccupiedTokens;
    public static bool IsStartScreenSeen => Record.IsStartScreenSeen;
    public static bool IsLeaderboardRewardReceived => Record.LeaderboardData.IsRewardReceived;
    public static long LastLeaderboardBotsUpdateTime => Record.LeaderboardData.LastBotsUpdateTime;
    public static int LastLeaderboardBotsUpdatePlayerScore => Record.LeaderboardData.LastBotsUpdatePlayerScore;
    public static List<LeaderboardBotData> LeaderboardBotsData => Record.LeaderboardData.Bots;
    public static long UnlockTime => Record.UnlockTime;
    public static int TotalFieldScore => Record.TotalFieldScore;
    public static bool GoldenTicketBought => Record.GoldenTicketBought;
    public static bool StartedByCalendar => Record.StartedByCalendar;
    /// <summary>The id of the butterfly event that is running or was the last to run. Empty before the first run.</summary>
    public static string EventId => Record.EventId;
    /// <summary>Start and end of the butterfly event's saved run. Null before the first run.</summary>
    public static EventWindow? Window => StartTime == 0
        ? null
        : new(EventId, DateTimeConverter.ToDateTime(StartTime), DateTimeConverter.ToDateTime(Record.EndTime), StartedByCalendar);
    public override string RelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash("ButterflyEventDataManager");

    private static ButterflyEventData Record => Instance.Data;

    /// <summary>Connects each saved butterfly with the board's own record of the token on which it sits.</summary>
    public static void Init()
    {
        if (Record.OccupiedTokens.Count == 0)
            return;
        if (IsLeaderboardRewardReceived)
        {
            // A run with a paid result never goes on, even if a wrong date has ended it.
            Record.OccupiedTokens.Clear();
            Instance.Save();
            return;
        }
        var tokens = GameService.MainGameContainer.MergeDataManager.GetTokens().ToArray();
        foreach (var occupied in Record.OccupiedTokens.ToArray())
        {
            if (Array.Find(tokens, occupied.TokenData.Equals) is { } token)
                occupied.TokenData = token;
            else
            {
                // While a run is interrupted, by a wrong date or missing pictures, the player can use up its tokens.
                Log.Info($"[ButterflyEvent] Wasn't able to find token on the field: {occupied}");
                Record.OccupiedTokens.Remove(occupied);
            }
        }
        Instance.Save();
    }

    /// <summary>
    /// Saves the dates of the event's present run. A new run begins without butterflies. It keeps a golden ticket that was bought but has paid
    /// nothing yet, because a wrong date may have ended the run it was bought for.
    /// </summary>
    internal static void StartEvent(EventWindow window, bool isNew, bool popupSeen)
    {
        if (isNew)
            Instance.Data = new() { UnlockTime = UnlockTime, IsStartScreenSeen = popupSeen, GoldenTicketBought = GoldenTicketBought && CollectedButterflies == 0 };
        (Record.EventId, Record.StartedByCalendar) = (window.EventId, window.ByCalendar);
        (Record.StartTime, Record.EndTime) = (DateTimeConverter.ToTimestamp(window.Start), DateTimeConverter.ToTimestamp(window.End));
        Instance.Save();
    }

    public static OccupiedTokenData? GetOccupiedTokenData(TokenData tokenData)
    {
        foreach (var occupied in Record.OccupiedTokens)
            if (occupied.TokenData.Equals(tokenData))
                return occupied;
        return null;
    }

    public static void AddButterfly(TokenData tokenData, bool isScoreDoubled)
    {
        if (GetOccupiedTokenData(tokenData) != null)
            return;
        OccupiedTokenData occupied = new(tokenData, isScoreDoubled);
        Record.TotalFieldScore += GetScore(occupied);
        Record.OccupiedTokens.Add(occupied);
        Instance.Save();
    }

    /// <summary>Removes a butterfly without counting it, because its token is gone.</summary>
    public static void RemoveButterfly(TokenData tokenData)
    {
        if (GetOccupiedTokenData(tokenData) is not { } occupied)
            return;
        Record.TotalFieldScore -= GetScore(occupied);
        Record.OccupiedTokens.Remove(occupied);
        Instance.Save();
    }

    public static void CollectButterfly(OccupiedTokenData occupiedTokenData, out int score)
    {
        var before = CollectedButterflies;
        Record.OccupiedTokens.Remove(occupiedTokenData);
        score = GetScore(occupiedTokenData);
        Record.CollectedButterflies += score;
        Instance.Save();
        ButterflyCollected.Raise(before, CollectedButterflies);
        Log.Info($"[ButterflyEvent] Added {score} butterflies. Total score became {CollectedButterflies}");
    }

    /// <summary>
    /// Updates the saved butterflies after a change of the board: some of their tokens may have moved, and butterflies whose tokens are gone are
    /// removed.
    /// </summary>
    internal static void OnBoardChanged(Predicate<TokenData> isThere)
    {
        foreach (var occupied in Record.OccupiedTokens.ToArray())
            if (!isThere(occupied.TokenData))
                RemoveButterfly(occupied.TokenData);
        var cells = Record.OccupiedTokens.Aggregate(0, static (all, occupied) => HashCode.Combine(all, occupied.TokenData.I, occupied.TokenData.J));
        if (cells == _savedCells)
            return;
        _savedCells = cells;
        Instance.Save();
    }

    public static void OnStartScreenSeen()
    {
        Record.IsStartScreenSeen = true;
        Instance.Save();
    }

    public static void CollectTrophyRoadReward(int level)
    {
        if (IsTrophyRoadRewardCollected(level))
        {
            Log.Warning($"Attempt to collect already collected reward for level {level}");
            return;
        }
        Record.TrophyRoadData.CollectedRewardIndices.Add(level);
        Instance.Save();
        TrophyRoadRewardCollected.Raise(level);
    }

    public static bool IsTrophyRoadRewardCollected(int level) => Record.TrophyRoadData.CollectedRewardIndices.Contains(level);

    public static void OnLeaderboardRewardReceived()
    {
        Record.LeaderboardData.IsRewardReceived = true;
        Instance.Save();
    }

    public static void OnLeaderboardBotsUpdated(DateTime updateTime, List<LeaderboardBotData> botsData)
    {
        var table = Record.LeaderboardData;
        (table.LastBotsUpdateTime, table.LastBotsUpdatePlayerScore, table.Bots) = (DateTimeConverter.ToTimestamp(updateTime), CollectedButterflies, botsData);
        Instance.Save();
    }

    public static void OnEventFeatureUnlocked()
    {
        Record.UnlockTime = DateTimeConverter.ToTimestamp(Clock.Now);
        Instance.Save();
    }

    public static void OnGoldenTicketBought()
    {
        Record.GoldenTicketBought = true;
        Instance.Save();
    }

    internal static void CountDebug(int butterflies)
    {
        Record.CollectedButterflies += butterflies;
        Instance.Save();
    }

    internal static void TakeTicketBackDebug()
    {
        Record.GoldenTicketBought = false;
        Instance.Save();
    }

    /// <summary>Returns how much a butterfly counts when it is caught, which depends on the present level of its token.</summary>
    private static int GetScore(OccupiedTokenData occupied)
    {
        var worth = MergeCatchEventManager.CurrentConfig?.GetButterflyLevelConfig(occupied.TokenData.Level)?.CurrencyAmount ?? 0;
        return occupied.IsScoreDoubled ? worth * 2 : worth;
    }
}
