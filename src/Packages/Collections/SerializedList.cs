using Engine;

namespace Velmoran;

/// <summary>A list that a settings file can fill although it derives from the ordinary one.</summary>
public class SerializedList<T> : List<T>, IReadFromFile
{
    [Stored] private List<T> _items = [];

    /// <summary>Copies the items into the stored list before that is written.</summary>
    public void OnBeforeSerialize() => _items = [.. this];

    public void OnAfterDeserialize()
    {
        Clear();
        AddRange(_items);
    }
}
