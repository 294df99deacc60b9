namespace Lumora.Merge;

/// <summary>A request for the shared tooltip.</summary>
public sealed class TooltipParams
{
    public TokenType Type { get; init; }
    public int Level { get; init; }
    /// <summary>The text to show in place of the token's tooltip.</summary>
    public string? Label { get; init; }
    /// <summary>The area in the world that the tail points at.</summary>
    public Bounds Bounds { get; init; }
    /// <summary>The scale of the tooltip's width.</summary>
    public float Scale { get; init; } = 1;
    /// <summary>
    /// Called when the player taps while the tooltip is shown. The tooltip takes all taps, so the action has to hide it if that is wanted.
    /// </summary>
    public Action? Action { get; init; } = TooltipManager.DoHide;
    public int Layer { get; init; } = LayerHelper.Page;

    /// <summary>Returns the touch area of a button or tile in the world.</summary>
    public static Bounds BoundsOf(Element button) => BoundsOf(button.Transform, button.BoxCollider!.Size);

    /// <param name="size">The size in the object's own units.</param>
    public static Bounds BoundsOf(Transform thing, Vector2 size) => new(thing.Position, new(size * thing.WorldScale.AsVector2(), 0));
}
