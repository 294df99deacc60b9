namespace Engine;

/// <summary>The game's only source of random numbers. With a seeded <see cref="Source"/> every draw can be repeated.</summary>
public static class Chance
{
    private sealed class State
    {
        public Random Source = Game.Current.Options.Seed is { } seed ? new(seed) : new();
    }

    public static Random Source
    {
        get => Game.Current.Part<State>().Source;
        set => Game.Current.Part<State>().Source = value;
    }

    /// <summary>A random number that is at least 0 and below 1.</summary>
    public static float Value => Source.NextSingle();

    /// <summary>A random whole number that is at least the first and below the second.</summary>
    public static int Range(int from, int below) => from >= below ? from : Source.Next(from, below);

    /// <summary>A random number between the two, whichever is larger.</summary>
    public static float Range(float from, float to) => from + (to - from) * Value;

    /// <summary>A random id for names that must differ. It is no secret, because a run with the same seed repeats it.</summary>
    public static Guid NewGuid()
    {
        Span<byte> bytes = stackalloc byte[16];
        Source.NextBytes(bytes);
        return new(bytes);
    }
}
