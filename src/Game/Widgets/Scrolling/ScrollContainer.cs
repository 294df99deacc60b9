namespace Lumora;

/// <summary>The margins around an object.</summary>
public struct Indents
{
    public float Top, Right, Bottom, Left;

    public static Indents operator *(Indents indents, Vector2 scale) =>
        new() { Top = indents.Top * scale.Y, Right = indents.Right * scale.X, Bottom = indents.Bottom * scale.Y, Left = indents.Left * scale.X };
}

/// <summary>The content that a <see cref="ScrollView"/> moves and zooms. Its scale is the zoom, which all of its measures include.</summary>
public class ScrollContainer : Element
{
    [Stored] private Vector2 _size;
    [Stored] private Indents _indents;

    public Vector2 ContainerSize => _size * Zoom;
    public Indents ContainerIndents => _indents * Zoom;
    /// <summary>The distance from the container's origin to the middle of the content.</summary>
    public virtual Vector2 ContainerOffset => default;

    /// <summary>The area of the content in the world.</summary>
    public Rect Edges => Rect.Around(Position2D + ContainerOffset, ContainerSize);
    /// <summary>The area of the content in the parent's coordinates, without the offset.</summary>
    public Rect LocalEdges => Rect.Around(LocalPosition2D, ContainerSize);

    /// <summary>The area of the content in the world, with its indents.</summary>
    public Rect OuterEdges
    {
        get
        {
            var (edges, indents) = (Edges, ContainerIndents);
            return new(edges.X - indents.Left, edges.Y - indents.Bottom, edges.Width + indents.Left + indents.Right, edges.Height + indents.Bottom + indents.Top);
        }
    }

    protected Vector2 Zoom => Scale.AsVector2();
}
