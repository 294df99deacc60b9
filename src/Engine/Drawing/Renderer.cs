using System.Numerics;

namespace Engine;

/// <summary>Everything that cameras draw. Its world bounds are right before it was ever drawn and while it is inactive.</summary>
public abstract class Renderer : Component
{
    [Stored] private Material? _material;
    [Stored] private int _sortingOrder;
    [Stored] private string _sortingLayerName = "";

    public abstract Bounds Bounds { get; }

    /// <summary>What cameras draw for this renderer, asked for after the last visible change only.</summary>
    protected internal abstract Mesh? Geometry { get; }
    /// <summary>Whether the geometry stands in the world already, such as particles that were left behind.</summary>
    protected internal virtual bool IsInWorldSpace => false;

    /// <summary>To be called after each visible change that no property of this class made.</summary>
    protected void MarkChanged() => throw new NotImplementedException();

    /// <summary>The material as it stands, shared with all who use it.</summary>
    public Material? SharedMaterial { get => _material; set => throw new NotImplementedException(); }
    /// <summary>A copy of its own, made when first asked for.</summary>
    public Material? Material { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public int SortingOrder { get => _sortingOrder; set => throw new NotImplementedException(); }
    public string SortingLayerName { get => _sortingLayerName; set => throw new NotImplementedException(); }
    public bool IsVisible => throw new NotImplementedException();

    /// <summary>What only this renderer sets. Changes show after the next call.</summary>
    public void SetProperties(MaterialProperties? properties) => throw new NotImplementedException();
    public MaterialProperties? Properties => throw new NotImplementedException();
}

public sealed class MeshFilter : Component
{
    public Mesh? Mesh { get; set; }
}

/// <summary>Draws the mesh of the filter beside it.</summary>
[Needs(typeof(MeshFilter))]
public sealed class MeshRenderer : Renderer
{
    public override Bounds Bounds => throw new NotImplementedException();
    protected internal override Mesh? Geometry => throw new NotImplementedException();
}

public enum SpriteDrawMode { Simple, Sliced, Tiled }
public enum SpriteMasking { None, InsideMask, OutsideMask }

public sealed class SpriteRenderer : Renderer
{
    [Stored] private Sprite? _sprite;
    [Stored] private Color _color = Color.White;
    [Stored] private Vector2 _size;
    [Stored] private SpriteDrawMode _drawMode;
    [Stored] private bool _flipX, _flipY;
    [Stored] private SpriteMasking _masking;

    public override Bounds Bounds => throw new NotImplementedException();
    protected internal override Mesh? Geometry => throw new NotImplementedException();
    public Sprite? Sprite { get => _sprite; set => throw new NotImplementedException(); }
    public Color Color { get => _color; set => throw new NotImplementedException(); }
    /// <summary>In units. The sprite's own size unless set, and in simple mode always.</summary>
    public Vector2 Size { get => _size; set => throw new NotImplementedException(); }
    public SpriteDrawMode DrawMode { get => _drawMode; set => throw new NotImplementedException(); }
    public bool FlipX { get => _flipX; set => throw new NotImplementedException(); }
    public bool FlipY { get => _flipY; set => throw new NotImplementedException(); }
    public SpriteMasking Masking { get => _masking; set => throw new NotImplementedException(); }
}
