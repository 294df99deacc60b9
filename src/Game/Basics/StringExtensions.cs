namespace Lumora;

public static class StringExtensions
{
    /// <summary>Compares two values with the operator that the text contains: "&lt;", "&gt;", "&lt;=", "&gt;=", "==" or "!=".</summary>
    public static bool Operator<T>(this string @operator, T a, T b) where T : IComparable<T>
    {
        var order = a.CompareTo(b);
        return @operator.Trim() switch
        {
            "<" => order < 0,
            ">" => order > 0,
            "<=" => order <= 0,
            ">=" => order >= 0,
            "==" => order == 0,
            "!=" => order != 0,
            _ => throw new ArgumentException($"Invalid comparison operator: {@operator}"),
        };
    }
}
