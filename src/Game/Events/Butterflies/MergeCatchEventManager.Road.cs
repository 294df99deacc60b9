using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Events;

// What the player wins with butterflies: the rewards of the trophy road's levels, and a place on the leaderboard.
public static partial class MergeCatchEventManager
{
    private static Timer? _botsTimer;

    public static event Action? GoldenTicketBought;

    /// <summary>The product that sells the event's golden ticket. Null when it is not on sale, or when the event's time is up.</summary>
    public static Product? GoldenTicketProduct => TimeLeft > TimeSpan.Zero ? PurchaseManager.Products.OfType<MergeCatchEventTrophyRoadTicketProduct>().FirstOrDefault() : null;
    /// <summary>Whether the player has bought the golden ticket, which adds a second reward to each level of the event.</summary>
    public static bool HasGoldenTicket => MergeCatchEventDataManager.GoldenTicketBought && CurrentConfig is { GeneralParams.IsGoldenTicketEnabled: true };

    public static int GetCurrentTrophyRoadLevel() => GetTrophyRoadLevel(CollectedButterflies);
    /// <inheritdoc cref="GetTrophyRoadLevel(int, out int)"/>
    public static int GetTrophyRoadLevel(int butterfliesAmount) => GetTrophyRoadLevel(butterfliesAmount, out _);

    /// <summary>Returns how many levels of the event a player with the given number of butterflies has completed.</summary>
    /// <param name="currentMilestoneAmount">The butterflies that count toward the next level. After the last level, those since its start.</param>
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

    /// <summary>
    /// Returns the rows of the event's leaderboard, the best first. If others have the same score as the player, the player stands above them.
    /// </summary>
    public static List<PlayerLeaderboardData> GetLeaderboardData() =>
    [
        .. MergeCatchEventDataManager.LeaderboardBotsData
            .Select(static bot => new PlayerLeaderboardData(bot.Name, bot.CurrentScore, IsPlayer: false))
            .Prepend(new(PlayerDataManager.Name ?? "", CollectedButterflies, IsPlayer: true))
            .OrderByDescending(static row => row.Score),
    ];

    /// <summary>Returns the player's place on the leaderboard, from 0.</summary>
    public static int GetPlayerLeaderboardPlace() => GetLeaderboardData().FindIndex(static row => row.IsPlayer);

    public static async Task BuyGoldenTicket(PurchaseReason reason)
    {
        if (IsRunning && GoldenTicketProduct is { } ticket && (await PurchaseManager.Purchase(ticket, reason)).IsSuccess)
            OnGoldenTicketPurchasedSuccessfully(addRewards: true);
    }

    /// <param name="addRewards">Whether to pay the second rewards of the levels completed so far.</param>
    public static void OnGoldenTicketPurchasedSuccessfully(bool addRewards)
    {
        DataFolder.WriteTogether();
        MergeCatchEventDataManager.OnGoldenTicketBought();
        for (var level = 0; addRewards && level < GetCurrentTrophyRoadLevel(); level++)
            Pay(CurrentConfig!.GetTrophyRoadLevelConfig(level)!.PaidReward, isSeen: true);
        GoldenTicketBought.Raise();
    }

    /// <summary>Pays the prize for the player's place on the leaderboard. Further calls pay nothing.</summary>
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

    /// <summary>Adds butterflies as if the player had caught them. Used by the debug menu.</summary>
    public static void CountDebug(int butterflies)
    {
        if (!IsRunning)
            return;
        DataFolder.WriteTogether();
        MergeCatchEventDataManager.CountDebug(butterflies);
        PayReachedLevels();
        MainTopBar.ApplyInstantly();
    }

    /// <summary>
    /// Pays the rewards of all levels that the player has completed, and saves them together with the new number of butterflies. What is later shown
    /// on screen pays nothing.
    /// </summary>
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

    /// <param name="isSeen">Whether counters and reward tray show the reward at once. Otherwise the caller lets it fly there.</param>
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

    /// <summary>Raises the neighbours' scores on the leaderboard now, and again at fixed intervals until the end of the event's run.</summary>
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

/// <summary>A row of the butterfly event's leaderboard.</summary>
public sealed record PlayerLeaderboardData(string Name, int Score, bool IsPlayer);
