using System.Numerics;

namespace Engine;

/// <summary>Draws a line through any number of points, in the world or in the object's own space.</summary>
public sealed class LineRenderer : Renderer
{
    [Stored] private Vector3[] _points = [];
    [Stored] private float _width = 0.1f;
    [Stored] private Gradient _colors = new();
    [Stored] private bool _isInWorld, _isClosed;

    private readonly Mesh _mesh = new();
    private RibbonPoint[] _ribbon = [];
    private bool _isBuilt;

    public ReadOnlySpan<Vector3> Points => _points;
    public float Width { get => _width; set => Set(ref _width, value); }
    /// <summary>The colours of the line, from the first point to the last.</summary>
    public Gradient Colors { get => _colors; set => Set(ref _colors, value); }
    /// <summary>Whether the points are places in the world, which stay where they are when the object moves.</summary>
    public bool IsInWorld { get => _isInWorld; set => Set(ref _isInWorld, value); }
    /// <summary>Whether the last point is joined to the first.</summary>
    public bool IsClosed { get => _isClosed; set => Set(ref _isClosed, value); }

    public override Bounds Bounds => _isInWorld ? Built.Bounds : Built.Bounds.Transform(Transform.World);

    protected internal override Mesh? Geometry => Built;
    protected internal override bool IsInWorldSpace => _isInWorld;

    private Mesh Built
    {
        get
        {
            if (_isBuilt)
                return _mesh;
            _isBuilt = true;
            if (_ribbon.Length != _points.Length)
                _ribbon = new RibbonPoint[_points.Length];
            for (var i = 0; i < _points.Length; i++)
                _ribbon[i] = new(_points[i], _width, _colors.Evaluate(i / Math.Max(1f, _points.Length - 1)));
            Ribbon.Build(_mesh, _ribbon, _isClosed);
            return _mesh;
        }
    }

    public void SetPoints(ReadOnlySpan<Vector3> points)
    {
        if (_points.Length != points.Length)
            _points = new Vector3[points.Length];
        points.CopyTo(_points);
        _isBuilt = false;
        MarkChanged();
    }

    private void Set<T>(ref T field, T value)
    {
        field = value;
        _isBuilt = false;
        MarkChanged();
    }
}
