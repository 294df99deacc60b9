namespace Velmoran;

/// <summary>A set of saved records, which the JSON reader rebuilds from an array.</summary>
public class SerializableHashSet<T> : HashSet<T>
{
    public SerializableHashSet() { }
    public SerializableHashSet(IEnumerable<T> elements) : base(elements) { }
}
