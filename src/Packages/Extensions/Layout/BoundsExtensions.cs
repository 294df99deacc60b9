using Engine;

public static class BoundsExtensions
{
    /// <summary>Seen from the front; touching edges count.</summary>
    public static bool Intersects2D(this Bounds target, Bounds other) =>
        target.Min.X <= other.Max.X && target.Max.X >= other.Min.X && target.Min.Y <= other.Max.Y && target.Max.Y >= other.Min.Y;

    /// <summary>The smallest box around all of them.</summary>
    public static Bounds Encapsulate(this Bounds target, params Bounds[] others) => others.Aggregate(target, static (box, other) => box.Enclose(other));
}
