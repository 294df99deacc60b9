using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Events;

// What the butterflies bring: the road with its two rows of prizes, and the table.
public static partial class MergeCatchEventManager
{
    private static Timer? _botsTimer;

    public static event Action? GoldenTicketBought;

    /// <summary>None when the shop does not sell it, or when the time is up and the event only waits for its lesson.</summary>
    public static Product? GoldenTicketProduct => TimeLeft > TimeSpan.Zero ? PurchaseManager.Products.OfType<MergeCatchEventTrophyRoadTicketProduct>().FirstOrDefault() : null;
    /// <summary>Both rows pay.</summary>
    public static bool HasGoldenTicket => MergeCatchEventDataManager.GoldenTicketBought && CurrentConfig is { GeneralParams.IsGoldenTicketEnabled: true };

    public static int GetCurrentTrophyRoadLevel() => GetTrophyRoadLevel(CollectedButterflies);
    /// <inheritdoc cref="GetTrophyRoadLevel(int, out int)"/>
    public static int GetTrophyRoadLevel(int butterfliesAmount) => GetTrophyRoadLevel(butterfliesAmount, out _);

    /// <summary>How many levels so many butterflies complete.</summary>
    /// <param name="currentMilestoneAmount">Those that count for the next one. Beyond the last level, those since its start.</param>
    public static int GetTrophyRoadLevel(int butterfliesAmount, out int currentMilestoneAmount)
    {
        var level = 0;
        currentMilestoneAmount = butterfliesAmount;
        while (CurrentConfig?.GetTrophyRoadLevelConfig(level) is { } config && currentMilestoneAmount >= config.CurrencyThreshold)
        {
            level++;
            if (CurrentConfig.GetTrophyRoadLevelConfig(level) is not null)
                currentMilestoneAmount -= config.CurrencyThreshold;
        }
        return level;
    }

    /// <summary>The best first. Of equals the player is the first.</summary>
    public static List<PlayerLeaderboardData> GetLeaderboardData() =>
    [
        .. MergeCatchEventDataManager.LeaderboardBotsData
            .Select(static bot => new PlayerLeaderboardData(bot.Name, bot.CurrentScore, IsPlayer: false))
            .Prepend(new(PlayerDataManager.Name ?? "", CollectedButterflies, IsPlayer: true))
            .OrderByDescending(static row => row.Score),
    ];

    /// <summary>From 0.</summary>
    public static int GetPlayerLeaderboardPlace() => GetLeaderboardData().FindIndex(static row => row.IsPlayer);

    public static async Task BuyGoldenTicket(PurchaseReason reason)
    {
        if (IsRunning && GoldenTicketProduct is { } ticket && (await PurchaseManager.Purchase(ticket, reason)).IsSuccess)
            OnGoldenTicketPurchasedSuccessfully(addRewards: true);
    }

    /// <param name="addRewards">Pays the second row for the levels that she has reached.</param>
    public static void OnGoldenTicketPurchasedSuccessfully(bool addRewards)
    {
        DataFolder.WriteTogether();
        MergeCatchEventDataManager.OnGoldenTicketBought();
        for (var level = 0; addRewards && level < GetCurrentTrophyRoadLevel(); level++)
            Pay(CurrentConfig!.GetTrophyRoadLevelConfig(level)!.PaidReward, isSeen: true);
        GoldenTicketBought.Raise();
    }

    /// <summary>Pays her place on the table, once.</summary>
    public static void TakeLeaderboardReward()
    {
        if (!ShowEndPopup)
            return;
        DataFolder.WriteTogether();
        if (CurrentConfig!.LeaderboardConfig.TryGetPlaceConfig(GetPlayerLeaderboardPlace(), out var prize))
            Pay(prize, isSeen: true);
        MergeCatchEventDataManager.OnLeaderboardRewardReceived();
        Event.SetUp();
    }

    /// <summary>For the debug menu: as if so many had been caught.</summary>
    public static void CountDebug(int butterflies)
    {
        if (!IsRunning)
            return;
        DataFolder.WriteTogether();
        MergeCatchEventDataManager.CountDebug(butterflies);
        PayReachedLevels();
        MainTopBar.ApplyInstantly();
    }

    /// <summary>In the same write as the count. Widget and popups only show it.</summary>
    private static void PayReachedLevels()
    {
        for (var level = 0; level < GetCurrentTrophyRoadLevel(); level++)
        {
            if (MergeCatchEventDataManager.IsTrophyRoadRewardCollected(level))
                continue;
            var config = CurrentConfig!.GetTrophyRoadLevelConfig(level)!;
            Pay(config.FreeReward, isSeen: false);
            if (HasGoldenTicket)
                Pay(config.PaidReward, isSeen: false);
            MergeCatchEventDataManager.CollectTrophyRoadReward(level);
        }
    }

    /// <param name="isSeen">Counters and tray show it now. Otherwise they wait for somebody to let it fly there.</param>
    private static void Pay(MergeCatchEventConfig.Prize prize, bool isSeen)
    {
        var (things, money) = (prize.TokenReward, prize.CurrencyReward);
        var rewards = GameService.MainGameContainer.MergeRewardManager;
        if (prize.HasTokenReward && isSeen)
            rewards.AddRewards(new(things.TokenType, things.TokenLevel), things.TokenAmount);
        else if (prize.HasTokenReward)
            rewards.Keep(new(things.TokenType, things.TokenLevel), things.TokenAmount);
        else if (prize.HasCurrencyReward)
            PlayerDataManager.Receive(money.Amount, money.Currency, GamePlacement.ButterflyEventTrophyRoad, isSeen ? CurrencyBarUpdateType.Apply : CurrencyBarUpdateType.None);
    }

    /// <summary>Up to now, but not beyond the end of the run, over which a computer may have slept. The next time comes by itself.</summary>
    private static void UpdateLeaderboardBots()
    {
        if (!IsRunning)
            return;
        var config = CurrentConfig!;
        if (MergeCatchEventDataManager.LeaderboardBotsData.Count == 0)
        {
            var names = MergeCatchEventConfig.GetBotNames(TextLocalization.Language);
            MergeCatchEventDataManager.OnLeaderboardBotsUpdated(StartTime, LeaderboardBots.Create(config.LeaderboardConfig.ShowPlaces - 1, names, config.BotsParamsConfigs));
        }

        var bots = MergeCatchEventDataManager.LeaderboardBotsData;
        var last = DateTimeConverter.ToDateTime(MergeCatchEventDataManager.LastLeaderboardBotsUpdateTime);
        var gain = CollectedButterflies - MergeCatchEventDataManager.LastLeaderboardBotsUpdatePlayerScore;
        var now = Clock.Now < EndTime ? Clock.Now : EndTime;
        var updated = LeaderboardBots.Update(bots, config.BotsParamsConfigs, last, now, gain);
        if (updated != last)
            MergeCatchEventDataManager.OnLeaderboardBotsUpdated(updated, bots);

        _botsTimer?.Break();
        var next = updated.AddHours(config.BotsParamsConfigs.HoursUpdateTime);
        if (next >= EndTime)
            return;
        Log.Info($"[ButterflyEvent] Next bots update will be in {(next - Clock.Now).ToTimerText()}");
        (_botsTimer = new()).StartTimer(next, UpdateLeaderboardBots);
    }

    private static void OnUndeliveredFound(PurchaseDataManager.DeferredProduct goods)
    {
        if (goods.ButterflyEventTrophyRoadTicket)
            OnGoldenTicketPurchasedSuccessfully(addRewards: true);
    }
}

/// <summary>A row of the table.</summary>
public sealed record PlayerLeaderboardData(string Name, int Score, bool IsPlayer);
