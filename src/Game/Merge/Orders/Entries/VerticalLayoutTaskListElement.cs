namespace Lumora.Merge;

/// <summary>A column of small entries on the order strip. They come from the merge pool and return to it.</summary>
public sealed class VerticalLayoutTaskListElement : VerticalLayout, ITaskVisibilityLevel, Velmoran.ObjectPool.IReleasable
{
    public const string PoolKey = "VerticalLayoutTaskListElement";

    /// <summary>The y position of the column when it has a single entry, which stands on the counter.</summary>
    private const float Alone = -0.62f;
    /// <summary>The y position of the column when it has two entries, of which the upper one hangs on the wall.</summary>
    private const float Together = 0.42f;

    [Stored] private Transform _slots = null!;

    public float VisibilityLevel => 2.5f;

    /// <summary>Returns the column's first entry of exactly this class, or null.</summary>
    public T? GetElement<T>() where T : ListElement
    {
        for (var i = 0; i < Elements.Count; i++)
            if (Elements[i].GetType() == typeof(T))
                return (T)Elements[i];
        return null;
    }

    public override void Remove(ListElement element, bool release)
    {
        base.Remove(element, release: false);
        if (release)
            MergePool.Release(element);
    }

    public void Settle() => _slots.SetLocalPositionY(Elements.Count > 1 ? Together : Alone);

    public void OnReleased()
    {
        foreach (var slot in Elements)
            MergePool.Release(slot);
        Clear(release: false);
    }
}
