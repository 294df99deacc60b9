using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>An array for values that are written anew again and again. It is kept and only grows, so that refilling it makes no garbage.</summary>
internal struct GrowingArray<T>
{
    private T[]? _values;

    public int Count { get; private set; }

    public readonly ReadOnlySpan<T> Span => new(_values, 0, Count);

    /// <summary>Sets the number of values and returns the room for them, which the caller fills.</summary>
    public Span<T> Resize(int count)
    {
        if (_values is null || _values.Length < count)
            _values = new T[Math.Max(count, (_values?.Length ?? 0) * 2)];
        Count = count;
        return _values.AsSpan(0, count);
    }

    /// <summary>Removes all values, and lets go of what they refer to, such as textures.</summary>
    public void Clear()
    {
        if (RuntimeHelpers.IsReferenceOrContainsReferences<T>())
            _values.AsSpan(0, Count).Clear();
        Count = 0;
    }

    /// <summary>The values, filled up to this number with the given one. The added values do not count as set.</summary>
    public ReadOnlySpan<T> Fill(int count, T value)
    {
        if (Count < count)
            FillUp(count, value);
        return new(_values, 0, count);
    }

    private void FillUp(int count, T value)
    {
        if (_values is null || _values.Length < count)
            Array.Resize(ref _values, count);
        _values.AsSpan(Count, count - Count).Fill(value);
    }
}
