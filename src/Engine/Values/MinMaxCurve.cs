namespace Engine;

public enum MinMaxCurveMode { Constant, TwoConstants, Curve, TwoCurves }

/// <summary>
/// A number of a particle effect: fixed, changing over time, or random between two of these. A single constant or curve is the upper one.
/// </summary>
public sealed class MinMaxCurve
{
    public MinMaxCurveMode Mode;
    public float Min, Max;
    public Curve? MinCurve, MaxCurve;

    public static implicit operator MinMaxCurve(float value) => new() { Max = value };
    public static implicit operator MinMaxCurve(Curve curve) => new() { Mode = MinMaxCurveMode.Curve, MaxCurve = curve };

    public static MinMaxCurve Between(float min, float max) => new() { Mode = MinMaxCurveMode.TwoConstants, Min = min, Max = max };
    public static MinMaxCurve Between(Curve min, Curve max) => new() { Mode = MinMaxCurveMode.TwoCurves, MinCurve = min, MaxCurve = max };

    /// <param name="time">How far the particle's or the system's life has gone, from 0 to 1.</param>
    /// <param name="random">The particle's own random number, from 0 to 1.</param>
    public float Evaluate(float time, float random) => Mode switch
    {
        MinMaxCurveMode.TwoConstants => Min + (Max - Min) * random,
        MinMaxCurveMode.Curve => At(MaxCurve, time),
        MinMaxCurveMode.TwoCurves => At(MinCurve, time) * (1 - random) + At(MaxCurve, time) * random,
        _ => Max,
    };

    private static float At(Curve? curve, float time) => curve?.Evaluate(time) ?? 0;
}
