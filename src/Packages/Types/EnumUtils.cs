namespace Velmoran;

/// <summary>Reads members of enumerations by name, by several names with commas between them, or by number.</summary>
public static class EnumUtils
{
    /// <summary>Reads a value, or returns the default. Upper and lower case must match.</summary>
    public static T Parse<T>(string? value, T defaultValue) where T : struct, Enum =>
        Enum.TryParse<T>(value, out var parsed) ? parsed : defaultValue;

    /// <summary>Reads a value. Upper and lower case need not match.</summary>
    public static (bool Success, T Value) TryParse<T>(string? value) where T : struct, Enum =>
        (Enum.TryParse<T>(value, true, out var parsed), parsed);
}
