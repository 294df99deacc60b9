namespace Engine;

public enum MinMaxGradientMode
{
    Color,
    TwoColors,
    Gradient,
    TwoGradients,
    /// <summary>Each particle takes one colour of the gradient and keeps it.</summary>
    RandomColor,
}

/// <summary>
/// The colour of a particle effect: fixed, changing over time, or random between two of these. A single colour or gradient is the upper one.
/// </summary>
public sealed class MinMaxGradient
{
    public MinMaxGradientMode Mode;
    public Color Min = Color.White, Max = Color.White;
    public Gradient? MinGradient, MaxGradient;

    public static implicit operator MinMaxGradient(Color color) => new() { Max = color };
    public static implicit operator MinMaxGradient(Gradient gradient) => new() { Mode = MinMaxGradientMode.Gradient, MaxGradient = gradient };

    public static MinMaxGradient Between(Color min, Color max) => new() { Mode = MinMaxGradientMode.TwoColors, Min = min, Max = max };
    public static MinMaxGradient Between(Gradient min, Gradient max) =>
        new() { Mode = MinMaxGradientMode.TwoGradients, MinGradient = min, MaxGradient = max };
    public static MinMaxGradient OneOf(Gradient gradient) => new() { Mode = MinMaxGradientMode.RandomColor, MaxGradient = gradient };

    /// <param name="time">How far the particle's or the system's life has gone, from 0 to 1.</param>
    /// <param name="random">The particle's own random number, from 0 to 1.</param>
    public Color Evaluate(float time, float random) => Mode switch
    {
        MinMaxGradientMode.TwoColors => Color.Mix(Min, Max, random),
        MinMaxGradientMode.Gradient => At(MaxGradient, time),
        MinMaxGradientMode.TwoGradients => Color.Mix(At(MinGradient, time), At(MaxGradient, time), random),
        MinMaxGradientMode.RandomColor => At(MaxGradient, random),
        _ => Max,
    };

    private static Color At(Gradient? gradient, float time) => gradient?.Evaluate(time) ?? Color.White;
}
