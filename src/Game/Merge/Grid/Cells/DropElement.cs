namespace Lumora.Merge;

/// <summary>The area of a cell that tokens are dragged over and dropped on, and that hears the taps no token takes.</summary>
public sealed class DropElement : Element, IDragItemHoverable, IClickable
{
    public static event Action<DropElement>? HoverEnter, HoverExit;
    public static event Action? Clicked;

    public Cell Cell { get; set; } = null!;

    public void OnHoverEnter() => HoverEnter.Raise(this);
    public void OnHoverOver() { }
    public void OnHoverExit() => HoverExit.Raise(this);

    public void OnClick() => Clicked.Raise();
}
