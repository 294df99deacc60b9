namespace Velmoran;

public static class StringExtensions
{
    /// <summary>Whether the text contains another one. Unlike the plain test, it finds no empty text anywhere.</summary>
    public static bool Contains(this string? str, string? value, bool caseIgnore) =>
        !string.IsNullOrEmpty(str) && !string.IsNullOrEmpty(value) && (caseIgnore ? str.ToLower().Contains(value.ToLower()) : str.Contains(value));
}
