using System.Numerics;

namespace Engine;

/// <summary>A picture in a slot.</summary>
public abstract class Attachment(string name, Sprite sprite, Color color)
{
    public string Name => name;
    public Sprite Sprite => sprite;
    public Color Color => color;

    internal abstract void Write(Skeleton skeleton, SlotData slot, FigureWriter writer);
}

/// <summary>A picture that moves with its bone as it is.</summary>
public sealed class RegionAttachment : Attachment
{
    private readonly Vector2[] _points;
    private readonly int[] _triangles;

    /// <param name="place">From the picture's pixels around its pivot into the bone's space.</param>
    internal RegionAttachment(string name, Sprite sprite, Color color, Matrix3x2 place) : base(name, sprite, color)
    {
        _points = [.. sprite.Vertices.Select(v => Vector2.Transform(v * sprite.PixelsPerUnit, place))];
        _triangles = [.. sprite.Triangles];
    }

    internal override void Write(Skeleton skeleton, SlotData slot, FigureWriter writer)
    {
        ref readonly var world = ref skeleton.Worlds[slot.Bone.Index];
        var uvs = Sprite.Uvs;
        writer.Begin(_points.Length, _triangles);
        for (var i = 0; i < _points.Length; i++)
            writer.Add(Vector2.Transform(_points[i], world), uvs[i]);
    }
}

/// <summary>How strongly a bone pulls a point, and where the point lies in that bone's space.</summary>
internal readonly record struct Pull(int Bone, float Weight, Vector2 At);

/// <summary>
/// A picture on a net of points that several bones pull and clips may deform. A linked mesh shows another picture
/// on the net of its parent.
/// </summary>
public sealed class MeshAttachment : Attachment
{
    /// <summary>Points as shares of the whole picture, from its lower left.</summary>
    internal readonly Vector2[] Shares;
    internal readonly int[] Triangles;
    /// <summary>The pulls of all points, and behind which one those of each point end.</summary>
    internal readonly Pull[] Pulls;
    internal readonly int[] Ends;

    internal MeshAttachment(string name, Sprite sprite, Color color, Vector2[] shares, int[] triangles, Pull[] pulls, int[] ends)
        : base(name, sprite, color)
    {
        (Shares, Triangles, Pulls, Ends) = (shares, triangles, pulls, ends);
        DeformSource = this;
    }

    internal MeshAttachment(string name, Sprite sprite, Color color, MeshAttachment parent, bool withDeform)
        : this(name, sprite, color, parent.Shares, parent.Triangles, parent.Pulls, parent.Ends)
    {
        Parent = parent;
        DeformSource = withDeform ? parent.DeformSource : this;
    }

    public MeshAttachment? Parent { get; }
    /// <summary>The mesh whose deform keys move this one too.</summary>
    public MeshAttachment DeformSource { get; }
    /// <summary>Where its offsets lie in a pose, or -1 when no clip deforms it.</summary>
    internal int DeformStart { get; set; } = -1;

    internal override void Write(Skeleton skeleton, SlotData slot, FigureWriter writer)
    {
        var worlds = skeleton.Worlds;
        ref readonly var own = ref worlds[slot.Bone.Index];
        var start = DeformSource.DeformStart;
        ReadOnlySpan<Vector2> deform = start < 0 ? [] : skeleton.Shown.Deform.AsSpan(start, Shares.Length);
        var (low, size) = PictureUv();
        writer.Begin(Shares.Length, Triangles);
        for (int i = 0, pull = 0; i < Ends.Length; i++)
        {
            var at = Vector2.Zero;
            for (; pull < Ends[i]; pull++)
                at += Vector2.Transform(Pulls[pull].At, worlds[Pulls[pull].Bone]) * Pulls[pull].Weight;
            if (start >= 0)
                at += Vector2.TransformNormal(deform[i], own);
            writer.Add(at, low + Shares[i] * size);
        }
    }

    // The texture holds the picture without its empty margins; shares count with them.
    private (Vector2 Low, Vector2 Size) PictureUv()
    {
        var (uv, cut) = (Sprite.OuterUv, Sprite.Padding);
        var size = new Vector2(uv.Z - uv.X, uv.W - uv.Y) * Sprite.Size / (Sprite.Size - new Vector2(cut.X + cut.Z, cut.Y + cut.W));
        return (new Vector2(uv.X, uv.Y) - new Vector2(cut.X, cut.Y) / Sprite.Size * size, size);
    }
}
