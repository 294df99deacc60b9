namespace Lumora.Events;

/// <summary>
/// The rules of the cup's seasons. The game plays by them in town and the game server among its players, so this file
/// belongs to both, and leans on neither.
/// </summary>
public static class CupRules
{
    /// <summary>The code of the letter that brings a season's result.</summary>
    public const int ResultMailCode = -1020;

    /// <summary>Seasons follow each other without a gap, all as long as the first. One that ends at this very moment still counts.</summary>
    /// <param name="firstStart">UTC. A schedule for midnight means this hour of the day.</param>
    /// <param name="schedule">In the notation of cron.</param>
    /// <param name="getNext">The first moment after another one that a schedule names.</param>
    public static (DateTime Start, DateTime End) GetSeason(DateTime firstStart, string schedule, DateTime now, Func<DateTime, string, DateTime> getNext)
    {
        var period = getNext(firstStart, schedule.Replace("0 0", $"0 {firstStart.Hour}")) - firstStart;
        if (now <= firstStart)
            return (firstStart, firstStart);
        var seasons = ((now - firstStart).Ticks + period.Ticks - 1) / period.Ticks;
        var end = firstStart + seasons * period;
        return (end - period, end);
    }

    /// <summary>From 1. Who has as many as a neighbour stands above her.</summary>
    public static int GetPlace(int score, IEnumerable<int> neighbours) => 1 + neighbours.Count(neighbour => neighbour > score);

    /// <summary>The first places move up and the last ones down, as far as there are leagues.</summary>
    /// <param name="league">The best one is 0.</param>
    /// <param name="lowest">The number of the lowest one.</param>
    public static int Move(int league, int lowest, int place, int places, int promoted, int relegated) =>
        Math.Clamp(place <= promoted ? league - 1 : place > places - relegated ? league + 1 : league, 0, lowest);
}
