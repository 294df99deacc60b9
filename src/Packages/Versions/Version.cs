/*
 * Turns version text into three integers and orders versions by major, then minor, then patch. All
 * text goes through Read, which hands back an exception object instead of throwing it: Parse
 * throws that object, while TryParse and the text constructor only leave 0.0.0 behind. The
 * operators, the named helpers and Equals all rest on CompareTo, so ordering and equality cannot
 * disagree. The struct is immutable, and its default value is 0.0.0.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Velmoran;

/// <summary>A version of major, minor and patch, which are compared as numbers.</summary>
public readonly partial struct Version : IComparable<Version>, IComparable, IEquatable<Version>
{
    private readonly int _major, _minor, _patch;

    public Version(int major, int minor = 0, int patch = 0) => (_major, _minor, _patch) = (major, minor, patch);

    /// <summary>Reads a version. A text that is none gives 0.0.0.</summary>
    public Version(string text) => TryParse(text, out this);

    public int Major => _major;
    public int Minor => _minor;
    public int Patch => _patch;

    public static bool TryParse(string? text, out Version value, bool strict = false) => Read(text, strict, out value) is null;

    public static Version Parse(string text, bool strict = false) => Read(text, strict, out var value) is { } error ? throw error : value;

    public static int Compare(Version a, Version b) => a.CompareTo(b);
    public static bool Equals(Version a, Version b) => a == b;
    public static bool Greater(Version a, Version b) => a > b;
    public static bool GreaterOrEqual(Version a, Version b) => a >= b;
    public static bool Less(Version a, Version b) => a < b;
    public static bool LessOrEqual(Version a, Version b) => a <= b;

    public static bool Equals(string a, string b) => Compare(a, b) == 0;
    /// <summary>
    /// Tests the parse result first, so unreadable text does not equal 0.0.0, although it parses to
    /// that value.
    /// </summary>
    public static bool Equals(Version a, string b) => TryParse(b, out var other) && a == other;
    public static bool Greater(string a, string b) => Compare(a, b) > 0;
    public static bool GreaterOrEqual(string a, string b) => Compare(a, b) >= 0;
    public static bool Less(string a, string b) => Compare(a, b) < 0;
    public static bool LessOrEqual(string a, string b) => Compare(a, b) <= 0;

    public static bool operator ==(Version a, Version b) => a.Equals(b);
    public static bool operator !=(Version a, Version b) => !a.Equals(b);
    public static bool operator <(Version a, Version b) => a.CompareTo(b) < 0;
    public static bool operator >(Version a, Version b) => a.CompareTo(b) > 0;
    public static bool operator <=(Version a, Version b) => a.CompareTo(b) <= 0;
    public static bool operator >=(Version a, Version b) => a.CompareTo(b) >= 0;

    /// <summary>
    /// Tuples compare from left to right, and a later part counts only when the earlier ones are
    /// equal: 1.10.0 is above 1.9.5 because 10 &gt; 9.
    /// </summary>
    public int CompareTo(Version other) => (_major, _minor, _patch).CompareTo((other._major, other._minor, other._patch));
    public int CompareTo(object? other) => CompareTo((Version)other!);
    public bool Equals(Version other) => CompareTo(other) == 0;
    public override bool Equals(object? other) => other is Version version && Equals(version);
    /// <summary>
    /// Uses the same three fields as Equals, so equal versions share a hash. Overflow wraps instead
    /// of throwing.
    /// </summary>
    public override int GetHashCode() => unchecked((((_major * 397) ^ _minor) * 397) ^ _patch);
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{_major}.{_minor}.{_patch}");

    // Returns null when one side is no version, so that every comparison is false.
    private static int? Compare(string a, string b) => TryParse(a, out var x) && TryParse(b, out var y) ? x.CompareTo(y) : null;

    private static Exception? Read(string? text, bool strict, out Version value)
    {
        // Set before any check, so each error return leaves 0.0.0 in the result.
        value = default;
        var match = Pattern().Match(text ?? "");
        if (!match.Success || !TryRead(match.Groups["major"], out var major)
            || !TryRead(match.Groups["minor"], out var minor) || !TryRead(match.Groups["patch"], out var patch))
            return new ArgumentException($"Invalid version '{text}'.", "version");
        // Without strict, missing parts count as zero: "1.2" gives 1.2.0. With strict it is
        // refused here or below.
        if (strict && !match.Groups["minor"].Success)
            return new InvalidOperationException("Invalid version (no minor version given in strict mode)");
        if (strict && !match.Groups["patch"].Success)
            return new InvalidOperationException("Invalid version (no patch version given in strict mode)");
        value = new(major, minor, patch);
        return null;
    }

    /// <summary>
    /// An absent part succeeds as 0. Digits beyond the int range, such as 2147483648, fail and make
    /// the whole text invalid.
    /// </summary>
    private static bool TryRead(Group part, out int number)
    {
        number = 0;
        return !part.Success || int.TryParse(part.ValueSpan, NumberStyles.None, CultureInfo.InvariantCulture, out number);
    }

    [GeneratedRegex(@"^(?<major>\d+)(?>\.(?<minor>\d+))?(?>\.(?<patch>\d+))?", RegexOptions.CultureInvariant, 500)]
    private static partial Regex Pattern();
}
