using System.Numerics;

namespace Velmoran.UI;

/// <summary>Something from a keyed pool that can lie in a list.</summary>
public interface IRecyclableListElementAdapter
{
    Vector2 Size { get; }

    /// <summary>Forgets the element that carried it and goes back to its own pool.</summary>
    void ReleaseSelf();
}

/// <summary>Carries something from a keyed pool through a list, which knows elements of the recycler only.</summary>
public sealed class RecyclableListElementAdapter : ListElement, IReleasable
{
    private IRecyclableListElementAdapter? _adapter;

    public void Setup(IRecyclableListElementAdapter adapter)
    {
        _adapter = adapter;
        Size = adapter.Size;
    }

    public void OnReleased()
    {
        _adapter?.ReleaseSelf();
        _adapter = null;
    }
}
