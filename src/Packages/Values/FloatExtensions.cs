namespace Velmoran;

public static class FloatExtensions
{
    public static float Min(this float target, float value) => target < value ? target : value;
    public static float Max(this float target, float value) => target > value ? target : value;
    /// <summary>Limits the value to the bounds. The lower one is checked first, which matters only where the bounds cross.</summary>
    public static float Clamp(this float target, float min, float max) => target < min ? min : target > max ? max : target;
    public static float Clamp01(this float target) => target.Clamp(0, 1);
}
