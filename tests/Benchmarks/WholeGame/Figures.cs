/*
 * Formats measured values as table rows under a shared heading. Frames prints two rows through Row
 * and then the slowest frames, and Row sorts the values to get median and worst.
 */
namespace Lumora.Benchmarks;

/// <summary>Prints the lines of the tables about the whole game.</summary>
internal static class Figures
{
    public static void Heading(string title) => Console.WriteLine($"\n{title,-52}{"times",8}{"median",10}{"worst",10}{"aim",8}");

    /// <summary>Prints the times of the frames, and lists the six longest.</summary>
    public static void Frames(string name, List<TimedGame.Frame> frames, double? aim)
    {
        Row(name, frames.Select(static frame => frame.Time), aim);
        Row("  on a processor", frames.Select(static frame => frame.Working), aim);
        foreach (var frame in frames.OrderByDescending(static frame => frame.Time).Take(6))
            Console.WriteLine(frame);
    }

    public static void Row(string name, IEnumerable<double> values, double? aim = null)
    {
        // An empty series throws, as it has neither median nor worst. For an even count the median
        // is the upper middle value: index 2 of 4.
        var sorted = values.Order().ToArray();
        if (sorted.Length == 0)
            throw new InvalidOperationException($"Nothing was measured for \"{name}\"");
        // A comparison with null is false, so without an aim nothing counts as above it.
        var over = sorted.Count(value => value > aim);
        Console.WriteLine($"{name,-52}{sorted.Length,8}{sorted[sorted.Length / 2],10:0.##}{sorted[^1],10:0.##}{aim,8}{(over > 0 ? $"  {over} above it" : "")}");
    }
}
