using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Velmoran.UI;

/// <summary>A queue, first in, first out, in a ring of slots. Unlike the platform's own it can be looked at from both ends.</summary>
public sealed class ViewsQueue<T> : IReadOnlyCollection<T>, ICollection
{
    private const string Empty = "Queue empty.";

    private T[] _array;
    private int _head;
    private int _tail;
    private int _size;
    private int _version;

    public ViewsQueue() => _array = [];

    public ViewsQueue(int capacity)
    {
        if (capacity < 0)
            throw new ArgumentOutOfRangeException(nameof(capacity), "Non-negative number required.");
        _array = new T[capacity];
    }

    public ViewsQueue(IEnumerable<T> collection)
    {
        ArgumentNullException.ThrowIfNull(collection);
        _array = [.. collection];
        _size = _array.Length;
    }

    public int Count => _size;
    bool ICollection.IsSynchronized => false;
    object ICollection.SyncRoot => field ??= new();

    public void Enqueue(T item)
    {
        if (_size == _array.Length)
            SetCapacity(Math.Max(_size * 2, _size + 4));
        _array[_tail] = item;
        _tail = Next(_tail);
        _size++;
        _version++;
    }

    public T Dequeue() => TryDequeue(out var item) ? item : throw new InvalidOperationException(Empty);

    public bool TryDequeue([MaybeNullWhen(false)] out T result)
    {
        if (!TryPeek(out result))
            return false;
        _array[_head] = default!;
        _head = Next(_head);
        _size--;
        _version++;
        return true;
    }

    public T Peek() => TryPeek(out var item) ? item : throw new InvalidOperationException(Empty);
    public T Peek(T defaultValue) => TryPeek(out var item) ? item : defaultValue;
    public bool TryPeek([MaybeNullWhen(false)] out T result) => TryPeek(out result, 0);

    /// <param name="offset">How many places behind the head to look.</param>
    public bool TryPeek([MaybeNullWhen(false)] out T result, int offset)
    {
        var found = offset >= 0 && offset < _size;
        result = found ? At(offset) : default;
        return found;
    }

    public T PeekLast() => _size > 0 ? At(_size - 1) : throw new InvalidOperationException(Empty);
    public T PeekLast(T defaultValue) => _size > 0 ? At(_size - 1) : defaultValue;

    public bool Contains(T item) => ToArray().Contains(item);

    public void Clear()
    {
        Array.Clear(_array);
        (_head, _tail, _size) = (0, 0, 0);
        _version++;
    }

    public T[] ToArray()
    {
        if (_size == 0)
            return [];
        var array = new T[_size];
        for (var i = 0; i < _size; i++)
            array[i] = At(i);
        return array;
    }

    public void CopyTo(T[] array, int arrayIndex) => ToArray().CopyTo(array, arrayIndex);
    void ICollection.CopyTo(Array array, int index) => ToArray().CopyTo(array, index);

    public void TrimExcess()
    {
        if (_size < (int)(_array.Length * 0.9))
            SetCapacity(_size);
    }

    public Enumerator GetEnumerator() => new(this);
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private T At(int offset) => _array[(_head + offset) % _array.Length];
    private int Next(int slot) => slot + 1 == _array.Length ? 0 : slot + 1;

    private void SetCapacity(int capacity)
    {
        var array = new T[capacity];
        ToArray().CopyTo(array, 0);
        (_array, _head, _tail) = (array, 0, _size == capacity ? 0 : _size);
        _version++;
    }

    public struct Enumerator(ViewsQueue<T> queue) : IEnumerator<T>
    {
        private const int Ended = -2;

        private readonly int _version = queue._version;
        private int _index = -1;

        public readonly T Current => _index >= 0
            ? queue.At(_index)
            : throw new InvalidOperationException(_index == Ended ? "Enumeration already finished." : "Enumeration has not started. Call MoveNext.");

        readonly object? IEnumerator.Current => Current;

        public bool MoveNext()
        {
            CheckVersion();
            if (_index == Ended)
                return false;
            if (++_index < queue._size)
                return true;
            _index = Ended;
            return false;
        }

        public void Reset()
        {
            CheckVersion();
            _index = -1;
        }

        public void Dispose() => _index = Ended;

        private readonly void CheckVersion()
        {
            if (_version != queue._version)
                throw new InvalidOperationException("Collection was modified; enumeration operation may not execute.");
        }
    }
}
