namespace Lumora;

/// <summary>A source of its own for rolls that no other draw shall shift.</summary>
public static class Randomizer
{
    private static Random? _source;
    private static Random R => _source ??= new(Guid.NewGuid().GetHashCode());

    public static double NextDouble => R.NextDouble();
    public static int Range(int min, int max) => R.Next(min, max);

    /// <summary>True also when the draw equals the probability.</summary>
    public static bool DoesProbabilityWorked(float probability) => NextDouble <= probability;
}
