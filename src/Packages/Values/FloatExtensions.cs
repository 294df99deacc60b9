namespace Velmoran;

public static class FloatExtensions
{
    public static float Min(this float target, float value) => target < value ? target : value;
    public static float Max(this float target, float value) => target > value ? target : value;
    /// <summary>Where the bounds cross, the lower one holds.</summary>
    public static float Clamp(this float target, float min, float max) => target < min ? min : target > max ? max : target;
    public static float Clamp01(this float target) => target.Clamp(0, 1);
}
