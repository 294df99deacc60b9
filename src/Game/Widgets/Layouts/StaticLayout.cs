namespace Lumora;

/// <summary>Puts objects into fixed places, one after the other.</summary>
public sealed class StaticLayout : Component
{
    [Stored] private Transform[] _slots = [];

    private int _count;

    public void Add(SceneObject thing) => thing.SetupToParent(_slots[_count++].Object);

    /// <summary>Makes the next object take the first place again. It does not remove the present ones.</summary>
    public void Clear() => _count = 0;
}
