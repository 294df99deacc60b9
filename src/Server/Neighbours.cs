namespace Lumora.Server;

/// <summary>
/// Invented players who take the places in a division that nobody has. Nothing about them is stored: what a neighbour has at a moment follows from
/// the season, the division and the neighbour's number, so the place that is paid is the one that was shown.
/// </summary>
internal static class Neighbours
{
    /// <summary>The approximate score that the last neighbour of a full division has at the end of the season.</summary>
    private const double Least = 30;
    /// <summary>The approximate score that the first neighbour has at the end of the season.</summary>
    private const double Most = 810;
    /// <summary>How many times a neighbour gains something in a season.</summary>
    private const int Gains = 56;

    private static readonly string[] Names =
    [
        "Alma", "Timo", "Nina", "Leo", "Marta", "Hugo", "Lina", "Oskar", "Vera", "Milan", "Clara", "Felix", "Nora", "Anton", "Ida", "Bruno",
        "Lena", "Viktor", "Elsa", "Emil", "Sara", "Adam", "Anna", "Luca", "Olga", "Theo", "Mila", "Max", "Eva", "Otto", "Rosa", "David", "Julia", "Noah",
    ];

    /// <param name="number">The neighbour's number from 0, the most diligent first.</param>
    /// <param name="passed">The share of the season that has passed.</param>
    public static (string Id, string Name, int Score) Get(int number, long season, long division, double passed)
    {
        var seed = (ulong)season * 31 + (ulong)division * 1009 + (ulong)number;
        var whole = (Most - (Most - Least) * number / (Leaderboards.LargestDivision - 2)) * (0.9 + 0.2 * Draw(seed, 0));
        var gains = Enumerable.Range(1, Gains).Select(gain => 0.3 + Draw(seed, gain)).ToArray();
        var score = whole * gains.Take((int)(passed * Gains)).Sum() / gains.Sum();
        var first = (int)(Draw((ulong)season + (ulong)division, 0) * Names.Length);
        return ($"neighbour-{number}", Names[(first + number) % Names.Length], (int)Math.Round(score));
    }

    /// <summary>Returns a number from 0 to 1, which is always the same for the same arguments, also after an update of the runtime.</summary>
    private static double Draw(ulong seed, int turn)
    {
        var bits = (seed + (ulong)turn * 0x632BE59BD9B4E019) * 0x9E3779B97F4A7C15;
        bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
        bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
        return (bits ^ (bits >> 31)) / (double)ulong.MaxValue;
    }
}
