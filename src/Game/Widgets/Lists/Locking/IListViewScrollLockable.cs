namespace Lumora;

/// <summary>A list that shares a press with others, and gives way to the one that is dragged further.</summary>
public interface IListViewScrollLockable
{
    bool IsPressed { get; }
    /// <summary>Another list of its group follows the finger.</summary>
    bool IsLockedFromGroupBlocker { get; set; }
    /// <summary>How far the finger is from the press, along the list.</summary>
    float TotalDeltaTouch { get; }
}
