namespace Lumora.Tutorials;

/// <summary>
/// The dark plane with a hole that covers the screen in lessons. Its mesh is cut into strips, so that the middle of the hole stretches to any size,
/// its corners keep their form, and the rim reaches beyond the screen.
/// </summary>
public sealed class TutorialMaskPlane : Component
{
    private const int Side = 6;

    public static readonly int Alpha = Shader.PropertyId("_Alpha");

    /// <summary>The places of the mesh's columns and rows before they are moved. The mask's picture reaches from the first to the last.</summary>
    private static readonly float[] Places = [-2.1f, -2, -0.02f, 0.02f, 2, 2.1f];

    [Stored] private MeshFilter _meshFilter = null!;
    [Stored] private MeshRenderer _meshRenderer = null!;
    /// <summary>How far the outermost vertices are moved outwards, so that the dark covers the whole screen.</summary>
    [Stored] private float _borderWidth = 40;
    /// <summary>The depth of the plane: nearer than the board and all that lies below it, and behind speech and hand.</summary>
    [Stored] private float _depth;

    private readonly Vector3[] _vertices = new Vector3[Side * Side];
    private readonly Mesh _mesh = new();
    private Material _material = null!;
    private float _sliceX, _sliceY;
    private Transform? _followed;
    private Vector3 _distance;

    public Vector2 Slices => new(_sliceX, _sliceY);

    /// <summary>Column and row of a vertex, counted from the lower left.</summary>
    public static (int X, int Y) GetVertexXY(int index) => (index / Side, index % Side);

    /// <summary>Recalculates all vertices. It allocates nothing, because it runs in each frame in which the hole changes its size.</summary>
    public void UpdateMesh()
    {
        for (var index = 0; index < _vertices.Length; index++)
        {
            var (column, row) = GetVertexXY(index);
            _vertices[index] = new(Shift(column, _sliceX), Shift(row, _sliceY), _depth);
        }
        _mesh.SetVertices(_vertices);
    }

    public void SetAlpha(float value)
    {
        if (_material != null)
            _material.Properties.SetFloat(Alpha, value);
    }

    public void SetTexture(Sprite sprite)
    {
        var (texture, outer) = (sprite.Texture, sprite.OuterUv);
        Span<Vector2> uvs = stackalloc Vector2[_vertices.Length];
        for (var index = 0; index < uvs.Length; index++)
        {
            var (column, row) = GetVertexXY(index);
            uvs[index] = new(float.Lerp(outer.X, outer.Z, Share(column)), float.Lerp(outer.Y, outer.W, Share(row)));
        }
        _mesh.SetUvs(uvs);
        _mesh.SetParts([new(0, _mesh.Triangles.Length, texture, Blend.Normal)]);
    }

    public void SetSize(Vector2 size, float multiplier)
    {
        (_sliceX, _sliceY) = (size.X * multiplier, size.Y * multiplier);
        UpdateMesh();
    }

    public Tween DOFade(float value, float duration) =>
        Tween.Float(() => _material.Properties.GetFloat(Alpha), SetAlpha, value, duration).EndWith(this);

    public Tween DOSize(Vector2 value, float duration, Ease ease, float multiplier) =>
        Tween.Vector(() => Slices, size => SetSize(size, 1), value * multiplier, duration).With(ease).EndWith(this);

    /// <summary>Makes the plane move with a thing without becoming its child, because things are pooled and destroyed. Null ends this.</summary>
    public void Follow(Transform? thing)
    {
        _followed = thing;
        if (thing != null)
            _distance = Transform.Position - thing.Position;
    }

    // This runs only while the plane is shown.
    protected override void OnLateUpdate()
    {
        if (_followed != null)
            Transform.Position = _followed.Position + _distance;
    }

    protected override void OnWake()
    {
        _material = _meshRenderer.Material!;
        _meshFilter.Mesh = _mesh;
        UpdateMesh();
        Span<int> triangles = stackalloc int[(Side - 1) * (Side - 1) * 6];
        var at = 0;
        for (var column = 0; column < Side - 1; column++)
            for (var row = 0; row < Side - 1; row++)
            {
                var corner = column * Side + row;
                foreach (var index in (ReadOnlySpan<int>)[corner, corner + 1, corner + Side + 1, corner, corner + Side + 1, corner + Side])
                    triangles[at++] = index;
            }
        _mesh.SetTriangles(triangles);
    }

    private static float Share(int line) => (Places[line] - Places[0]) / (Places[^1] - Places[0]);

    private float Shift(int line, float slice) => Places[line] + line switch
    {
        0 => -_borderWidth,
        1 or 2 => -slice,
        3 or 4 => slice,
        _ => _borderWidth,
    };
}
