namespace Lumora.Merge;

/// <summary>Covers the board's rows that are scrolled out of view. A token that is dropped here counts as dropped outside the board.</summary>
public sealed class DropCover : Component, IDragItemHoverable
{
    public void OnHoverEnter() { }
    public void OnHoverOver() { }
    public void OnHoverExit() { }
}

/// <summary>The place beside the board where a dropped token is put into storage.</summary>
public interface IStorageDropTarget : IDragItemHoverable;
