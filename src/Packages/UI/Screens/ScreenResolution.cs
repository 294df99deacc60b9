/*
 * Holds a size in whole pixels and converts it to and from vectors, tuples and text. Float sizes
 * lose their fraction on the way in, while Parse reads back what ToString writes.
 */
using System.Globalization;
using System.Numerics;

namespace Velmoran.UI;

/// <summary>Width and height in pixels, written as 1080x1920.</summary>
public readonly record struct ScreenResolution(int Width, int Height)
{
    /// <summary>
    /// The casts cut towards zero and do not round, so 1080.9 becomes 1080.
    /// </summary>
    public ScreenResolution(float width, float height) : this((int)width, (int)height) { }

    public static implicit operator ScreenResolution(Vector2 size) => new(size.X, size.Y);
    public static implicit operator ScreenResolution(Vector3 size) => new(size.X, size.Y);
    public static implicit operator ScreenResolution((float Width, float Height) size) => new(size.Width, size.Height);
    public static implicit operator ScreenResolution((int Width, int Height) size) => new(size.Width, size.Height);
    public static implicit operator Vector2(ScreenResolution resolution) => new(resolution.Width, resolution.Height);

    // Without these operators the vector would be cut to whole pixels first.
    public static bool operator ==(Vector2 size, ScreenResolution resolution) => size.X == resolution.Width && size.Y == resolution.Height;
    public static bool operator !=(Vector2 size, ScreenResolution resolution) => !(size == resolution);

    public static ScreenResolution Parse(string text)
    {
        // Null and empty text end here with an argument exception, other unreadable text with a
        // FormatException below.
        ArgumentException.ThrowIfNullOrEmpty(text);
        // Needs exactly two parts around a small x: "1080x1920x3" fails the pattern, "1080x" fails
        // in TryRead. Signs and spaces around a number are accepted.
        return text.Split('x') is [var width, var height] && TryRead(width, out var w) && TryRead(height, out var h)
            ? new(w, h)
            : throw new FormatException($"{text} is no resolution such as 1080x1920");
    }

    public override int GetHashCode() => unchecked(Width * 397) ^ Height;
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Width}x{Height}");

    private static bool TryRead(string text, out int number) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);
}
