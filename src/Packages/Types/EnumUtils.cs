namespace Velmoran;

/// <summary>Members by name, by several names with commas between them, or by number.</summary>
public static class EnumUtils
{
    /// <summary>Upper and lower case count.</summary>
    public static T Parse<T>(string? value, T defaultValue) where T : struct, Enum =>
        Enum.TryParse<T>(value, out var parsed) ? parsed : defaultValue;

    /// <summary>Upper and lower case are the same.</summary>
    public static (bool Success, T Value) TryParse<T>(string? value) where T : struct, Enum =>
        (Enum.TryParse<T>(value, true, out var parsed), parsed);
}
