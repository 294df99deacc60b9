namespace Engine;

/// <summary>The game's one random source. Give it another <see cref="Source"/> and every draw can be repeated.</summary>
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

    /// <summary>At least 0 and below 1.</summary>
    public static float Value => Source.NextSingle();

    /// <summary>From the first up to, but never, the second.</summary>
    public static int Range(int from, int below) => from >= below ? from : Source.Next(from, below);

    /// <summary>Anywhere between the two, whichever is larger.</summary>
    public static float Range(float from, float to) => from + (to - from) * Value;

    /// <summary>For names that must differ, not for secrets: a seed repeats it.</summary>
    public static Guid NewGuid()
    {
        Span<byte> bytes = stackalloc byte[16];
        Source.NextBytes(bytes);
        return new(bytes);
    }
}
