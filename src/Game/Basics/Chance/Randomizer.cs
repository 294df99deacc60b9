namespace Lumora;

/// <summary>A separate source of random numbers, for draws that must not influence others.</summary>
public static class Randomizer
{
    private static Random? _source;
#pragma warning disable RS0030 // Seeded from the game's own source, so a fixed seed repeats these numbers too.
    private static Random R => _source ??= new(Chance.Source.Next());
#pragma warning restore RS0030

    public static double NextDouble => R.NextDouble();
    public static int Range(int min, int max) => R.Next(min, max);

    /// <summary>Returns true with the given probability, from 0 to 1.</summary>
    public static bool DoesProbabilityWorked(float probability) => NextDouble <= probability;
}
