namespace Lumora.Merge;

/// <summary>The area of a cell over which tokens are dragged and dropped. It also gets the taps that no token takes.</summary>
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
