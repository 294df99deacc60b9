namespace Lumora;

/// <summary>A source of its own for rolls that no other draw shall shift.</summary>
public static class Randomizer
{
    private static Random? _source;
#pragma warning disable RS0030 // Seeded from the game's own chance, so a seed repeats it too.
    private static Random R => _source ??= new(Chance.Source.Next());
#pragma warning restore RS0030

    public static double NextDouble => R.NextDouble();
    public static int Range(int min, int max) => R.Next(min, max);

    /// <summary>True also when the draw equals the probability.</summary>
    public static bool DoesProbabilityWorked(float probability) => NextDouble <= probability;
}
