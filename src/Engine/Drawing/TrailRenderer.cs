using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Draws a trail behind its moving object, which fades after a while.</summary>
public sealed class TrailRenderer : Renderer
{
    private readonly record struct Step(Vector3 Position, float Born);

    [Stored] private float _time = 0.5f;
    [Stored] private float _startWidth = 0.5f, _endWidth;
    [Stored] private float _minDistance = 0.1f;
    [Stored] private Gradient _colors = new();
    [Stored] private bool _isEmitting = true;

    private readonly Mesh _mesh = new();
    private readonly List<Step> _steps = [];
    private readonly List<RibbonPoint> _ribbon = [];

    /// <summary>The seconds until a point of the trail has faded.</summary>
    public float Time { get => _time; set => _time = value; }
    /// <summary>The width of the trail at the object, in units.</summary>
    public float StartWidth { get => _startWidth; set => _startWidth = value; }
    public float EndWidth { get => _endWidth; set => _endWidth = value; }
    /// <summary>The least distance between two points of the trail, in units. Shorter moves add no point.</summary>
    public float MinDistance { get => _minDistance; set => _minDistance = value; }
    /// <summary>The colours of the trail, from the object to its end.</summary>
    public Gradient Colors { get => _colors; set => _colors = value; }
    /// <summary>Whether the trail goes on. When it does not, what is there fades away and nothing follows.</summary>
    public bool IsEmitting { get => _isEmitting; set => _isEmitting = value; }

    public override Bounds Bounds => _steps.Count < 2 ? new(Transform.Position, default) : _mesh.Bounds;

    protected internal override Mesh? Geometry => _mesh;
    protected internal override bool IsInWorldSpace => true;

    /// <summary>Removes the trail, for example after a jump to another place.</summary>
    public void Clear()
    {
        _steps.Clear();
        Build();
    }

    protected override void OnLateUpdate()
    {
        if (_steps.Count == 0 && !_isEmitting)
            return;
        var (now, position) = (Clock.Time, Transform.Position);
        var isStanding = _steps.Count == 1 && _steps[0].Position == position;
        if (_isEmitting)
        {
            // The newest point moves with the object until it is far enough from the one before.
            var isFar = _steps.Count < 2 || Vector3.Distance(_steps[^2].Position, position) >= _minDistance;
            if (isFar && !isStanding)
                _steps.Add(new(position, now));
            else
                _steps[^1] = new(position, now);
        }
        var faded = 0;
        while (faded < _steps.Count && now - _steps[faded].Born >= _time)
            faded++;
        _steps.RemoveRange(0, faded);
        if (!isStanding)
            Build();
    }

    protected override void OnDisable() => Clear();

    private void Build()
    {
        _ribbon.Clear();
        for (var i = _steps.Count - 1; i >= 0; i--)
        {
            var age = Math.Min(1, (Clock.Time - _steps[i].Born) / _time);
            _ribbon.Add(new(_steps[i].Position, _startWidth + (_endWidth - _startWidth) * age, _colors.Evaluate(age)));
        }
        Ribbon.Build(_mesh, CollectionsMarshal.AsSpan(_ribbon), false);
        MarkChanged();
    }
}
