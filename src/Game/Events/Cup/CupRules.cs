namespace Lumora.Events;

/// <summary>The rules of the cup's seasons. Both the game and the game server compile this file, so it depends on neither.</summary>
public static class CupRules
{
    /// <summary>The code by which a mail with the result of a season is recognised.</summary>
    public const int ResultMailCode = -1020;

    /// <summary>
    /// Returns the start and end of the cup's present season. Seasons follow each other without a gap, and all have the same length. At the exact
    /// moment of its end, a season is still the present one.
    /// </summary>
    /// <param name="firstStart">The start of the first season, in UTC. Where the schedule says midnight, this hour of the day is meant.</param>
    /// <param name="schedule">When seasons end, in cron notation.</param>
    /// <param name="getNext">Returns the first moment after the given one that a schedule names.</param>
    public static (DateTime Start, DateTime End) GetSeason(DateTime firstStart, string schedule, DateTime now, Func<DateTime, string, DateTime> getNext)
    {
        var period = getNext(firstStart, schedule.Replace("0 0", $"0 {firstStart.Hour}")) - firstStart;
        if (now <= firstStart)
            return (firstStart, firstStart);
        var seasons = ((now - firstStart).Ticks + period.Ticks - 1) / period.Ticks;
        var end = firstStart + seasons * period;
        return (end - period, end);
    }

    /// <summary>Returns the player's place in the cup, from 1. The player stands above a neighbour with the same score.</summary>
    public static int GetPlace(int score, IEnumerable<int> neighbours) => 1 + neighbours.Count(neighbour => neighbour > score);

    /// <summary>
    /// Returns the player's league for the next season. After one of the first places it is a higher one, after one of the last places a lower one.
    /// </summary>
    /// <param name="league">The number of the present league. The best one is 0.</param>
    /// <param name="lowest">The number of the lowest league.</param>
    public static int Move(int league, int lowest, int place, int places, int promoted, int relegated) =>
        Math.Clamp(place <= promoted ? league - 1 : place > places - relegated ? league + 1 : league, 0, lowest);
}
