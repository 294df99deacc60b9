using static Lumora.Events.MergeCatchEventConfig;
using static Lumora.Events.MergeCatchEventDataManager;

namespace Lumora.Events;

/// <summary>The neighbours on an event's leaderboard. Their scores grow in fixed periods, also while the game is closed.</summary>
public static class LeaderboardBots
{
    /// <summary>
    /// Creates the neighbours for a leaderboard. A name is only used twice if there are not enough names. If the settings describe fewer neighbours
    /// than asked for, there are fewer.
    /// </summary>
    public static List<LeaderboardBotData> Create(int amount, string[] names, BotsParamsConfig config)
    {
        List<string> left = [];
        List<LeaderboardBotData> bots = [];
        foreach (var nature in config.BotParamsConfigs.Take(amount))
        {
            if (left.Count == 0)
                left.AddRange(names);
            var name = "";
            if (left.Count > 0)
            {
                var index = Chance.Range(0, left.Count);
                name = left[index];
                left.RemoveAt(index);
            }
            bots.Add(new() { Name = name, Y = nature.Y, Z = nature.Z, A = nature.A, B = nature.B, CurrentScore = nature.InitialScore });
        }
        return bots;
    }

    /// <summary>
    /// Raises the neighbours' scores for all intervals that have passed since the last call. What the player has gained in between affects only the
    /// first of these intervals.
    /// </summary>
    /// <param name="lastUpdate">The end of the last period that was counted, by the same clock as <paramref name="now"/>.</param>
    /// <returns>The end of the last period that has passed. The next update is due one period later.</returns>
    public static DateTime Update(List<LeaderboardBotData> bots, BotsParamsConfig config, DateTime lastUpdate, DateTime now, int playerGain)
    {
        var period = TimeSpan.FromHours(config.HoursUpdateTime);
        while (now - lastUpdate > period)
        {
            lastUpdate += period;
            foreach (var bot in bots)
                bot.CurrentScore += GetGain(bot, playerGain);
            playerGain = 0;
        }
        return lastUpdate;
    }

    private static int GetGain(LeaderboardBotData bot, float playerGain)
    {
        var (low, high) = (Chance.Range(bot.A, bot.B), Chance.Range(bot.A, bot.B));
        return (int)Chance.Range(bot.Y * playerGain + low, bot.Z * playerGain + high);
    }
}
