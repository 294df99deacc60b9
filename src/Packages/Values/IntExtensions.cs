namespace Velmoran;

public static class IntExtensions
{
    public static int Min(this int target, int value) => target < value ? target : value;
    public static int Max(this int target, int value) => value < target ? target : value;
    /// <summary>Limits the value to the bounds. The lower one is checked first, which matters only where the bounds cross.</summary>
    public static int Clamp(this int target, int min, int max) => target < min ? min : target < max ? target : max;
}
