namespace Lumora.Playthrough;

/// <summary>One run of an event, or one season of the club or the cup, as far as its record tells.</summary>
/// <param name="Start">The date that sets the run apart from others of that name.</param>
/// <param name="Steps">The number of steps that have paid.</param>
/// <param name="IsEndSeen">Whether the player has been told how the run ended.</param>
public sealed record EventRun(string Name, DateTime Start, int Steps, int AllSteps, bool IsEndSeen)
{
    /// <summary>The player's place on the final table, from 1, or null if there is none.</summary>
    public int? Place { get; init; }
    /// <summary>The currencies that each step pays, and the source under which that is reported. Things for the board are left out.</summary>
    public (GamePlacement Source, IEnumerable<(int Step, Currency Currency, int Amount)> All) Prizes { get; init; } = (default, []);

    public (string, DateTime) Id => (Name, Start);

    /// <summary>The last run of each event, once there has been any.</summary>
    public static IEnumerable<EventRun> All => EventPlay.All.SelectMany(static play => play.Runs);

    public int Paid(Currency currency) => Prizes.All.Where(prize => prize.Currency == currency && prize.Step <= Steps).Sum(static prize => prize.Amount);
}
