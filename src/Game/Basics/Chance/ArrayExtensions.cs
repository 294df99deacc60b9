namespace Lumora;

/// <summary>Picks random elements, with and without weights.</summary>
public static class ArrayExtensions
{
    public static T? Random<T>(this T[] array) => array.Length == 0 ? default : array[Chance.Range(0, array.Length)];
    public static T? Random<T>(this List<T> list) => list.Count == 0 ? default : list[Chance.Range(0, list.Count)];

    public static T? Random<T>(this IEnumerable<T> sequence) => sequence.ElementAtOrDefault(Chance.Range(0, sequence.Count()));

    /// <summary>Returns random elements, each at most once if <paramref name="unique"/> is true. If it is and all elements are asked for, they keep
    /// their order.</summary>
    public static List<T> RandomRange<T>(this IEnumerable<T> list, int amount, bool unique)
    {
        if (!unique)
            return [.. Enumerable.Range(0, Math.Max(0, amount)).Select(_ => list.Random()!)];
        var all = list.ToList();
        return amount < all.Count ? [.. Enumerable.Range(0, all.Count).Shuffle().Take(amount).Select(i => all[i])] : all;
    }

    /// <summary>Returns a new list with the same elements in random order.</summary>
    public static List<T> Shuffle<T>(this IEnumerable<T> list) => [.. list.OrderBy(static _ => Chance.Value)];

    public static T? AtIndex<T>(this T[] array, int index) => index >= 0 && index < array.Length ? array[index] : default;
    public static int IndexOf<T>(this T[] array, T element) => Array.IndexOf(array, element);

    /// <summary>Returns a random index, each with the probability of its weight. If all weights are 0, it returns the number of weights, which is no
    /// valid index.</summary>
    public static int WeightBasedRandomIndex(this IEnumerable<int> weights)
    {
        var all = weights.ToList();
        return TryGetWeightBasedRandomIndex(all, all.Sum(), out var index) ? index : all.Count;
    }

    /// <summary>Returns a random key by its weight. Unlike the overload for lists, it favours the first key by one chance, at the cost of the last
    /// one. The balance of the boards is tuned to this.</summary>
    public static TKey? WeightBasedRandomIndex<TKey>(this IReadOnlyDictionary<TKey, int> weightsMap)
    {
        var left = Chance.Range(0, weightsMap.Values.Sum());
        foreach (var (key, weight) in weightsMap)
            if ((left -= weight) <= 0)
                return key;
        return default;
    }

    /// <summary>Picks a random index by weight. It returns false if the draw lies above the sum of the weights, which can happen if the given total
    /// is larger.</summary>
    public static bool TryGetWeightBasedRandomIndex(this IEnumerable<int> weights, int totalWeight, out int resultIndex)
    {
        var left = Chance.Range(0, totalWeight);
        resultIndex = 0;
        foreach (var weight in weights)
        {
            if ((left -= weight) < 0)
                return true;
            resultIndex++;
        }
        resultIndex = -1;
        return false;
    }
}
