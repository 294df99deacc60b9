namespace Lumora;

/// <summary>A list that overlaps with others. When several are pressed at once, only the one that is dragged furthest scrolls.</summary>
public interface IListViewScrollLockable
{
    bool IsPressed { get; }
    /// <summary>Whether another list of the same group follows the finger, so that this one must not.</summary>
    bool IsLockedFromGroupBlocker { get; set; }
    /// <summary>How far the finger has moved along the list since the press, in units of the world.</summary>
    float TotalDeltaTouch { get; }
}
