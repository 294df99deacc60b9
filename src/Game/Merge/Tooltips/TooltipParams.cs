namespace Lumora.Merge;

/// <summary>A request for the shared tooltip.</summary>
public sealed class TooltipParams
{
    public TokenType Type { get; init; }
    public int Level { get; init; }
    /// <summary>Shown in place of the token's tooltip.</summary>
    public string? Label { get; init; }
    /// <summary>What the tail points at, in the world.</summary>
    public Bounds Bounds { get; init; }
    /// <summary>Of the width.</summary>
    public float Scale { get; init; } = 1;
    /// <summary>What a tap does. The tooltip takes all taps, so another action must hide it as well.</summary>
    public Action? Action { get; init; } = TooltipManager.DoHide;
    public int Layer { get; init; } = LayerHelper.Page;

    /// <summary>The touch area of a button or tile.</summary>
    public static Bounds BoundsOf(Element button) => BoundsOf(button.Transform, button.BoxCollider!.Size);

    /// <param name="size">In the thing's own units.</param>
    public static Bounds BoundsOf(Transform thing, Vector2 size) => new(thing.Position, new(size * thing.WorldScale.AsVector2(), 0));
}
