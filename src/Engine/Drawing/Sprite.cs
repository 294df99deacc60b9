using System.Numerics;

namespace Engine;

/// <summary>A picture, or a part of one, with what is needed to place it. Comes from an SVG file or from pixels.</summary>
public sealed class Sprite : EngineObject
{
    internal Sprite() { }

    /// <summary>The whole texture as one sprite, for pictures made while the game runs.</summary>
    public Sprite(Texture texture, float pixelsPerUnit = 100, Vector2? pivot = null) => throw new NotImplementedException();

    public Texture Texture { get; internal set; } = null!;
    /// <summary>Size in the picture's own pixels, transparent margins included.</summary>
    public Vector2 Size { get; internal set; }
    public float PixelsPerUnit { get; internal set; } = 100;
    /// <summary>In pixels from the lower left corner.</summary>
    public Vector2 Pivot { get; internal set; }
    /// <summary>Left, bottom, right, top in pixels: what a nine-slice keeps unstretched.</summary>
    public Vector4 Border { get; internal set; }
    /// <summary>Left, bottom, right, top in pixels: transparent margins that were cut away.</summary>
    public Vector4 Padding { get; internal set; }
    /// <summary>Left, bottom, right, top of the picture in its texture.</summary>
    public Vector4 OuterUv { get; internal set; }
    /// <summary>The same for the part inside the border.</summary>
    public Vector4 InnerUv { get; internal set; }
    /// <summary>Whether the texture holds other pictures too, so that it cannot repeat.</summary>
    public bool IsPacked { get; internal set; }
    /// <summary>In units around the pivot.</summary>
    public Bounds Bounds => new(new((Size / 2 - Pivot) / PixelsPerUnit, 0), new(Size / PixelsPerUnit, 0));

    public IReadOnlyList<Vector2> Vertices { get; internal set; } = [];
    public IReadOnlyList<Vector2> Uvs { get; internal set; } = [];
    public IReadOnlyList<int> Triangles { get; internal set; } = [];
}
