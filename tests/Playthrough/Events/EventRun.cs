namespace Lumora.Playthrough;

/// <summary>One run of an event, or one season of the club or the cup, as far as its record tells.</summary>
/// <param name="Start">Sets it apart from the other runs of that name.</param>
/// <param name="Steps">Those that have paid.</param>
/// <param name="IsEndSeen">She has been told how it ended.</param>
public sealed record EventRun(string Name, DateTime Start, int Steps, int AllSteps, bool IsEndSeen)
{
    /// <summary>From 1, where it has a table and the table is final.</summary>
    public int? Place { get; init; }
    /// <summary>What the steps pay in currencies, and as what that is reported. Things for the board are not among it.</summary>
    public (GamePlacement Source, IEnumerable<(int Step, Currency Currency, int Amount)> All) Prizes { get; init; } = (default, []);

    public (string, DateTime) Id => (Name, Start);

    /// <summary>Of each event the last one, once there has been any.</summary>
    public static IEnumerable<EventRun> All => KnownEvent.All.SelectMany(static known => known.Runs);

    public int Paid(Currency currency) => Prizes.All.Where(prize => prize.Currency == currency && prize.Step <= Steps).Sum(static prize => prize.Amount);
}
