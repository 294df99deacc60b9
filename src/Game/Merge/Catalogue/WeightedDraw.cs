namespace Lumora.Merge;

/// <summary>Draws from the weighted lists of the board's settings.</summary>
internal static class WeightedDraw
{
    private static readonly HashSet<object> Reported = [];

    /// <summary>Draws an entry with a chance in proportion to its weight. Null when no entry has a positive weight, which is logged once.</summary>
    public static T? Draw<T>(this IReadOnlyList<T> entries, Func<T, int> weightOf) where T : class
    {
        var index = entries.Select(entry => Math.Max(0, weightOf(entry))).WeightBasedRandomIndex();
        if (index < entries.Count)
            return entries[index];
        if (Reported.Add(entries))
            Log.Error($"[Board] Nothing can be drawn from a list of {typeof(T).Name} without a positive weight: [{string.Join(", ", entries)}]");
        return null;
    }
}
