using Lumora.Data;
using Lumora.Localization;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Events;

// The neighbours who fill up the player's division. The game calculates their scores, also when it has a server.
public static partial class ChampionsCupEventManager
{
    private static Timer? _botsTimer;

    /// <summary>Replaces the neighbours on the cup's leaderboard by new ones, with the scores that they have at the start of a season.</summary>
    public static void CreateLeaderboard(int botsAmount, int playerScore)
    {
        var bots = LeaderboardBots.Create(botsAmount, GetBotNames(TextLocalization.Language), BotsParamsConfigs);
        ChampionsCupEventDataManager.OnLeaderboardBotsUpdated(StartTimeUtc, playerScore, bots);
    }

    /// <summary>Raises the neighbours' scores on the cup's leaderboard now, and again at fixed intervals.</summary>
    private static void TryUpdateBots()
    {
        _botsTimer?.Break();
        var bots = ChampionsCupEventDataManager.LeaderboardBotsData;
        if (bots.Count == 0)
            return;
        var last = DateTimeConverter.ToDateTime(ChampionsCupEventDataManager.LastLeaderboardBotsUpdateTime);
        // Nobody gains anything after the season's end.
        var now = Clock.UtcNow < EndTimeUtc ? Clock.UtcNow : EndTimeUtc;
        var gain = Math.Max(0, PlayerDataManager.Cups - ChampionsCupEventDataManager.LastLeaderboardBotsUpdatePlayerScore);
        var updated = LeaderboardBots.Update(bots, BotsParamsConfigs, last, now, gain);
        if (updated != last)
            ChampionsCupEventDataManager.OnLeaderboardBotsUpdated(updated, PlayerDataManager.Cups, bots);
        if (now == EndTimeUtc)
            return;
        _botsTimer = new();
        _botsTimer.Elapsed += TryUpdateBots;
        _botsTimer.StartTimer(updated.AddHours(BotsParamsConfigs.HoursUpdateTime) - Clock.UtcNow);
    }
}
