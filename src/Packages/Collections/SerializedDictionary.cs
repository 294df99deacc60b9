/*
 * Keeps a dictionary in two parts that must agree: a list of pairs, which is what gets stored, and
 * a look-up from each key to its entry's place in that list. After the list has been read,
 * OnAfterDeserialize rebuilds the look-up from it. Reads go from key to place to entry, and
 * whatever adds or removes an entry has to change both parts. An entry counts only when the
 * look-up points at its place, so walks pass over entries with a missing or repeated key.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Velmoran;

/// <summary>
/// A dictionary that settings files store as a list of pairs. Reads go through a look-up; every write reaches the
/// stored list at once. Pairs come in stored order.
/// </summary>
public class SerializedDictionary<TKey, TValue> : IDictionary<TKey, TValue>, IReadOnlyDictionary<TKey, TValue>, IReadFromFile
    where TKey : notnull
{
    [Stored] private List<KeyValuePair> _dictionary = [];
    [Stored] private bool _keyCollision;

    // The place of each key's entry in the stored list. Repeated keys are carried along in the list and not found here.
    private readonly Dictionary<TKey, int> _indexByKey = [];

    /// <summary>
    /// Counts keys in the look-up, not stored entries: a list with the keys A, B, A gives 2, as
    /// many pairs as a walk yields.
    /// </summary>
    public int Count => _indexByKey.Count;
    public bool IsReadOnly { get; set; }

    /// <summary>Whether the stored list held a missing or repeated key. The first entry of a key counts.</summary>
    public bool HasKeyCollision => _keyCollision;

    public TValue this[TKey key]
    {
        get => _indexByKey.TryGetValue(key, out var index) ? _dictionary[index].Value : throw new KeyNotFoundException($"There is no entry for {key}");
        set
        {
            // A known key keeps its place and has its whole entry replaced, so neither the order
            // nor any index changes.
            if (_indexByKey.TryGetValue(key, out var index))
                _dictionary[index] = new(key, value);
            else
                Add(key, value);
        }
    }

    public IEnumerable<TKey> Keys => this.Select(static pair => pair.Key);
    public IEnumerable<TValue> Values => this.Select(static pair => pair.Value);
    /// <summary>
    /// Copies made at the call, whereas the sequences above read the dictionary while they are
    /// walked.
    /// </summary>
    ICollection<TKey> IDictionary<TKey, TValue>.Keys => [.. Keys];
    ICollection<TValue> IDictionary<TKey, TValue>.Values => [.. Values];

    public bool ContainsKey(TKey key) => _indexByKey.ContainsKey(key);

    public void Add(TKey key, TValue value)
    {
        // The look-up comes first because it throws on a null or repeated key, while the list is
        // still untouched. The count before the append is the new entry's place.
        _indexByKey.Add(key, _dictionary.Count);
        _dictionary.Add(new(key, value));
    }

    public bool Remove(TKey key)
    {
        if (!_indexByKey.Remove(key, out var removed))
            return false;
        _dictionary.RemoveAt(removed);
        // Entries behind the gap have moved down by one. Only an entry that the look-up pointed
        // at, at its old place i + 1, is updated. With the keys A, B, A, C, removing B leaves A at
        // 0, skips the second A because 0 is not 2, and moves C from 3 to 2.
        for (var i = removed; i < _dictionary.Count; i++)
            if (_dictionary[i].Key is { } behind && _indexByKey.TryGetValue(behind, out var index) && index == i + 1)
                _indexByKey[behind] = i;
        return true;
    }

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        var found = _indexByKey.TryGetValue(key, out var index);
        value = found ? _dictionary[index].Value : default;
        return found;
    }

    public void Add(KeyValuePair<TKey, TValue> pair) => Add(pair.Key, pair.Value);

    public void Clear()
    {
        _dictionary.Clear();
        _indexByKey.Clear();
    }

    public bool Contains(KeyValuePair<TKey, TValue> pair) =>
        TryGetValue(pair.Key, out var value) && EqualityComparer<TValue>.Default.Equals(value, pair.Value);

    public bool Remove(KeyValuePair<TKey, TValue> pair) => Contains(pair) && Remove(pair.Key);

    public void CopyTo(KeyValuePair<TKey, TValue>[] array, int arrayIndex)
    {
        if (array is null)
            throw new ArgumentNullException(nameof(array), "The array cannot be null.");
        if (arrayIndex < 0)
            throw new ArgumentOutOfRangeException(nameof(array));
        if (array.Length - arrayIndex < Count)
            throw new ArgumentException("The destination array has fewer elements than the collection.");
        foreach (var pair in this)
            array[arrayIndex++] = pair;
    }

    /// <summary>
    /// A foreach over the class itself uses this struct directly; the interface versions below box
    /// it.
    /// </summary>
    public Enumerator GetEnumerator() => new(this);
    IEnumerator<KeyValuePair<TKey, TValue>> IEnumerable<KeyValuePair<TKey, TValue>>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public void OnAfterDeserialize()
    {
        // The first entry of a key wins: the keys A, null, A leave only A at 0 in the look-up and
        // set the collision flag, while all three entries stay in the list.
        _indexByKey.Clear();
        _keyCollision = false;
        for (var i = 0; i < _dictionary.Count; i++)
            if (_dictionary[i].Key is not { } key || !_indexByKey.TryAdd(key, i))
                _keyCollision = true;
    }

    /// <summary>An entry of the stored list.</summary>
    public struct KeyValuePair(TKey key, TValue value)
    {
        public TKey Key = key;
        public TValue Value = value;
    }

    /// <summary>Walks the stored list and leaves out repeated keys. Allocates nothing.</summary>
    public struct Enumerator(SerializedDictionary<TKey, TValue> owner) : IEnumerator<KeyValuePair<TKey, TValue>>
    {
        private int _at = -1;

        public readonly KeyValuePair<TKey, TValue> Current => new(owner._dictionary[_at].Key, owner._dictionary[_at].Value);
        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            // Comparing the index with the present place passes over a repeated key, whose index
            // names its first entry.
            while (++_at < owner._dictionary.Count)
                if (owner._dictionary[_at].Key is { } key && owner._indexByKey.TryGetValue(key, out var index) && index == _at)
                    return true;
            return false;
        }

        public void Reset() => _at = -1;
        public readonly void Dispose() { }
    }
}
