using System.Numerics;

namespace Engine;

/// <summary>A picture that a slot can show.</summary>
public abstract class Attachment(string name, Sprite sprite, Color color)
{
    private Vector2[]? _uvs;

    public string Name => name;
    public Sprite Sprite => sprite;
    public Color Color => color;

    internal abstract int PointCount { get; }
    internal abstract int[] Triangles { get; }
    /// <summary>The texture's coordinates at the points. Asking for them has the picture drawn, which measuring a figure does not need.</summary>
    internal Vector2[] Uvs => _uvs ??= MakeUvs();

    /// <summary>Works out where the attachment's points lie in the figure's space.</summary>
    internal abstract void Place(Skeleton skeleton, SkeletonSlotData slot, Span<Vector3> points);

    private protected abstract Vector2[] MakeUvs();
}

/// <summary>A picture that moves with its bone and keeps its shape.</summary>
public sealed class RegionAttachment : Attachment
{
    private readonly Vector2[] _points;

    /// <param name="place">The transform from the picture's pixels around its pivot into the bone's space.</param>
    internal RegionAttachment(string name, Sprite sprite, Color color, Matrix3x2 place) : base(name, sprite, color)
    {
        _points = [.. sprite.Vertices.Select(v => Vector2.Transform(v * sprite.PixelsPerUnit, place))];
        Triangles = [.. sprite.Triangles];
    }

    internal override int PointCount => _points.Length;
    internal override int[] Triangles { get; }

    internal override void Place(Skeleton skeleton, SkeletonSlotData slot, Span<Vector3> points)
    {
        ref readonly var world = ref skeleton.Worlds[slot.Bone.Index];
        for (var i = 0; i < points.Length; i++)
            points[i] = new(Vector2.Transform(_points[i], world), 0);
    }

    private protected override Vector2[] MakeUvs() => [.. Sprite.Uvs];
}

/// <summary>The pull of a bone on a point: how strong it is, and where the point lies in that bone's space.</summary>
internal readonly record struct Pull(int Bone, float Weight, Vector2 At);

/// <summary>
/// A picture on a net of points that several bones pull and clips may deform. A linked mesh shows another picture
/// on the net of its parent.
/// </summary>
public sealed class MeshAttachment : Attachment
{
    /// <summary>The places of the points on the whole picture, from 0 to 1 from its lower left.</summary>
    internal readonly Vector2[] Shares;
    /// <summary>The pulls of all points, one point after the other.</summary>
    internal readonly Pull[] Pulls;
    /// <summary>For each point, the index behind its last pull in <see cref="Pulls"/>.</summary>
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

    internal override int PointCount => Shares.Length;
    internal override int[] Triangles { get; }

    public MeshAttachment? Parent { get; }
    /// <summary>The mesh whose deform keys move this one too.</summary>
    public MeshAttachment DeformSource { get; }
    /// <summary>The index of the mesh's first offset in <see cref="Pose.Deform"/>. -1 when no clip deforms the mesh.</summary>
    internal int DeformStart { get; set; } = -1;

    internal override void Place(Skeleton skeleton, SkeletonSlotData slot, Span<Vector3> points)
    {
        var worlds = skeleton.Worlds;
        ref readonly var own = ref worlds[slot.Bone.Index];
        var start = DeformSource.DeformStart;
        ReadOnlySpan<Vector2> deform = start < 0 ? [] : skeleton.Pose.Deform.AsSpan(start, points.Length);
        for (int i = 0, pull = 0; i < points.Length; i++)
        {
            var at = deform.IsEmpty ? Vector2.Zero : Vector2.TransformNormal(deform[i], own);
            for (; pull < Ends[i]; pull++)
                at += Vector2.Transform(Pulls[pull].At, worlds[Pulls[pull].Bone]) * Pulls[pull].Weight;
            points[i] = new(at, 0);
        }
    }

    // The texture holds the picture without its empty margins, while shares count with them.
    private protected override Vector2[] MakeUvs()
    {
        var (uv, cut) = (Sprite.OuterUv, Sprite.Padding);
        var size = new Vector2(uv.Z - uv.X, uv.W - uv.Y) * Sprite.Size / (Sprite.Size - new Vector2(cut.X + cut.Z, cut.Y + cut.W));
        var low = new Vector2(uv.X, uv.Y) - new Vector2(cut.X, cut.Y) / Sprite.Size * size;
        return [.. Shares.Select(s => low + s * size)];
    }
}
