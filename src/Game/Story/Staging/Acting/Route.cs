namespace Lumora.Story;

/// <summary>The way of a role from place to place. A move takes over from wherever the earlier ones have brought the role.</summary>
public sealed class Route
{
    /// <param name="Axes">1 for each of x and y that the move changes.</param>
    /// <param name="Arc">How far the middle of the move lies above the straight way.</param>
    public readonly record struct Move(Timing Timing, Spot To, Vector2 Axes, float Arc = 0);

    public List<Move> Moves { get; } = [];

    /// <summary>How the role stands at a moment.</summary>
    /// <param name="time">The seconds since the shot began.</param>
    /// <param name="find">Finds how something at a spot with a holder stands now.</param>
    public Stand At(float time, Func<Spot, Stand> find)
    {
        var stand = new Stand(Vector2.Zero);
        for (var i = LastSettled(time); i < Moves.Count && Moves[i].Timing.Time <= time; i++)
        {
            var (timing, spot, axes, arc) = Moves[i];
            var (to, share) = (spot.Holder is null ? new(spot.At) : find(spot), timing.ShareAt(time));
            var at = stand.At + (to.At - stand.At) * axes * share + new Vector2(0, 4 * arc * share * (1 - share));
            stand = new(at, float.Lerp(stand.Turn, to.Turn, share), Vector2.Lerp(stand.Scale, to.Scale, share), float.Lerp(stand.Alpha, to.Alpha, share));
        }
        return stand;
    }

    /// <summary>The role's route for the next shot of the staging. It begins where this one ends, in the same hand if the role is held.</summary>
    public Route Next()
    {
        var next = new Route();
        next.Moves.AddRange(Moves.Skip(LastSettled(float.MaxValue)).Select(static move => move with { Timing = default }));
        return next;
    }

    /// <summary>The index of the last arrived move that changed both x and y. Earlier moves no longer influence the role's place.</summary>
    private int LastSettled(float time)
    {
        var i = Moves.Count - 1;
        while (i > 0 && (Moves[i].Timing.End > time || Moves[i].Axes != Vector2.One))
            i--;
        return Math.Max(i, 0);
    }
}
