/*
 * Keeps four edge distances and derives sums, half sums and scaled copies from them. The shorter
 * constructors and the scalar Scale hand over to the fuller ones.
 */
using System.Globalization;
using System.Numerics;

namespace Velmoran.UI;

/// <summary>The distances from the four edges of a rectangle.</summary>
public record struct Offset(float Top, float Right, float Bottom, float Left)
{
    public Offset(float offset) : this(offset, offset) { }
    /// <summary>
    /// Horizontal comes first here but the record begins with Top, so (10, 20) gives Top 20 and
    /// Right 10.
    /// </summary>
    public Offset(float horizontal, float vertical) : this(vertical, horizontal, vertical, horizontal) { }

    public static Offset Zero => default;

    public readonly float Vertical => Top + Bottom;
    public readonly float Horizontal => Left + Right;
    public readonly float CenterVertical => Vertical * 0.5f;
    public readonly float CenterHorizontal => Horizontal * 0.5f;

    public static Offset Scale(Offset value, float scale) => Scale(value, new Vector2(scale));
    public static Offset Scale(Offset value, Vector2 scale) =>
        new(value.Top * scale.Y, value.Right * scale.X, value.Bottom * scale.Y, value.Left * scale.X);

    /// <summary>
    /// Multiplying before each XOR makes the order of the edges count, and overflow wraps instead
    /// of throwing.
    /// </summary>
    public override readonly int GetHashCode() =>
        unchecked((((((Top.GetHashCode() * 397) ^ Right.GetHashCode()) * 397) ^ Bottom.GetHashCode()) * 397) ^ Left.GetHashCode());

    public override readonly string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"Top: {Top}, Right: {Right}, Bottom: {Bottom}, Left: {Left}");
}
