using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>
/// Hides what lies behind its rectangle, such as the rows that have left a list, and keeps touches from it. The page's
/// background shows through.
/// </summary>
[Needs(typeof(MeshRenderer))]
public sealed class Mask : Element, ISized
{
    private const string MaterialPath = "Materials/DepthMask";

    private static readonly Vector2[] Uv = [new(0, 0), new(1, 0), new(0, 1), new(1, 1)];
    private static readonly int[] Indices = [0, 3, 1, 2, 3, 0];

    [Stored] private bool _useBoxCollider = true;
    [Stored] private Vector2 _meshSize = Vector2.One;

    /// <summary>The point of the rectangle that lies on the object.</summary>
    public Anchor Anchor = Anchor.MiddleCenter;
    /// <summary>How far the rectangle lies before the object, in units.</summary>
    public float Depth = 1;

    private MeshFilter? _meshFilter;
    private MeshRenderer? _meshRenderer;
    private BoxCollider2D? _blockingCollider;

    public Vector2 MeshSize
    {
        get => _meshSize;
        set
        {
            _meshSize = value;
            Build();
        }
    }

    Vector2 ISized.Size { get => MeshSize; set => MeshSize = value; }

    public MeshFilter MeshFilter => _meshFilter ??= Get<MeshFilter>()!;
    public MeshRenderer MeshRenderer => _meshRenderer ??= Get<MeshRenderer>()!;

    /// <summary>Keeps touches from what is hidden. It lies on the first object below this one.</summary>
    public BoxCollider2D? BlockingCollider =>
        _blockingCollider != null ? _blockingCollider : _blockingCollider = Object.Children.FirstOrDefault()?.Get<BoxCollider2D>();

    public void Build()
    {
        // Templates are left alone: their copies build themselves.
        if (Object.IsTemplate)
            return;
        if (Resources.Load<Material>(MaterialPath) is { } material)
            MeshRenderer.SharedMaterial = material;
        else
            Log.Warning("DepthMask is missing", this);
        MeshFilter.Mesh = FillMesh(MeshFilter.Mesh ?? new() { Name = "Mask" });
        RecalculateBounds();

        if (_useBoxCollider)
            PlaceCollider(MeshFilter.Mesh.Bounds);
        else if (BlockingCollider is { } collider)
            collider.Object.Destroy();
    }

    public Mesh FillMesh(Mesh mesh)
    {
        var from = -_meshSize * Anchor switch
        {
            Anchor.LowerCenter => new(0.5f, 0),
            Anchor.LowerRight => new(1, 0),
            Anchor.MiddleLeft => new(0, 0.5f),
            Anchor.MiddleCenter => new(0.5f, 0.5f),
            Anchor.MiddleRight => new(1, 0.5f),
            Anchor.UpperLeft => new(0, 1),
            Anchor.UpperCenter => new(0.5f, 1),
            Anchor.UpperRight => new(1, 1),
            _ => Vector2.Zero,
        };
        var to = from + _meshSize;
        mesh.SetVertices([new(from, -Depth), new(to.X, from.Y, -Depth), new(from.X, to.Y, -Depth), new(to, -Depth)]);
        mesh.SetUvs(Uv);
        mesh.SetTriangles(Indices);
        mesh.Bounds = new(new((from + to) / 2, 0), new(_meshSize, 0));
        return mesh;
    }

    protected override void OnWake() => Build();

    protected override void OnDestroy() => MeshFilter.Mesh?.Destroy();

    private void PlaceCollider(Bounds bounds)
    {
        var collider = BlockingCollider;
        if (collider == null)
            collider = _blockingCollider = new SceneObject("Collider", Object).Add<BoxCollider2D>();
        if (collider.Get<IControl>() is null)
            collider.Object.Add<MaskCover>();
        collider.Transform.LocalPosition = new(0, 0, -Depth);
        collider.Offset = new(bounds.Center.X, bounds.Center.Y);
        collider.Size = new(bounds.Size.X, bounds.Size.Y);
    }
}
