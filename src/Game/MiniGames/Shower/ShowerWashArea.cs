namespace Lumora.MiniGames;

/// <summary>The area that is to be washed, as a net of points. Each point must be rubbed several times.</summary>
public sealed class ShowerWashArea : Element
{
    public sealed class WashPoint(Vector2 position)
    {
        private const int Rubs = 6;

        /// <summary>The place of the point within the area.</summary>
        public Vector2 Position { get; } = position;
        public int WashedCounter { get; private set; }
        public bool IsWashed => WashedCounter >= Rubs;

        public void Rub() => WashedCounter = Math.Min(WashedCounter + 1, Rubs);
    }

    private const int SmallestNet = 2, LargestNet = 10;

    [Stored] private int _netWidth = 5, _netHeight = 5;
    /// <summary>The share of the points that must be clean to complete the washing.</summary>
    [Stored] private float _washToComplete = 0.5f;

    private WashPoint[][] _washedPoints = [];
    private float _cellWidth, _cellHeight, _progress;
    private Vector2 _leftBot;
    private bool _isCompleted;

    public event Action? Complete;
    /// <summary>Raised when the washing has advanced. The goal is 1, and the last rub may go a little beyond it.</summary>
    public event Action<float>? ProgressChanged;
    /// <summary>Raised at each rub, with its place within the area.</summary>
    public event Action<Vector2>? Rubbed;
    /// <summary>Raised when a point has become clean.</summary>
    public event Action<WashPoint>? Washed;

    /// <summary>The share of the points that are clean.</summary>
    public float Progress
    {
        get => _progress;
        private set
        {
            if (MathF.Abs(value - _progress) <= 1e-6f * MathF.Max(value, _progress))
                return;
            _progress = value;
            ProgressChanged.Raise(value / _washToComplete);
        }
    }

    public void Init()
    {
        _netWidth = Math.Clamp(_netWidth, SmallestNet, LargestNet);
        _netHeight = Math.Clamp(_netHeight, SmallestNet, LargestNet);
        _washToComplete = Math.Clamp(_washToComplete, 0.1f, 0.9f);
        (_isCompleted, _progress) = (false, 0);
        var size = BoxCollider!.Size;
        (_cellWidth, _cellHeight, _leftBot) = (size.X / _netWidth, size.Y / _netHeight, size / -2);
        _washedPoints = [.. Enumerable.Range(0, _netWidth).Select(i => Enumerable.Range(0, _netHeight).Select(j => new WashPoint(NetPosition(i, j))).ToArray())];
    }

    public Vector2 NetPosition(int i, int j) => _leftBot + new Vector2((i + 0.5f) * _cellWidth, (j + 0.5f) * _cellHeight);

    /// <summary>Rubs once at a place, and so washes all points within a radius.</summary>
    /// <param name="position">The place of the rub in the area's parent. The radius has the same units.</param>
    public void Wash(Vector2 position, float radius)
    {
        if (_isCompleted)
            return;
        var (place, washed) = (position - LocalPosition2D, 0);
        Rubbed.Raise(place);
        foreach (var column in _washedPoints)
        {
            foreach (var point in column)
            {
                if (!point.IsWashed && Vector2.DistanceSquared(point.Position, place) <= radius * radius)
                    Rub(point);
                washed += point.IsWashed ? 1 : 0;
            }
        }
        Progress = (float)washed / (_netWidth * _netHeight);
        if (_progress < _washToComplete)
            return;
        _isCompleted = true;
        Complete.Raise();
    }

    /// <summary>
    /// Rubs at the nearest point that is not clean yet, however far away it is. It is for handlers of <see cref="Rubbed"/>: the progress is
    /// counted after them.
    /// </summary>
    public void RubNearest(Vector2 place)
    {
        if (_washedPoints.SelectMany(static column => column).Where(static point => !point.IsWashed).MinBy(point => Vector2.DistanceSquared(point.Position, place)) is { } point)
            Rub(point);
    }

    private void Rub(WashPoint point)
    {
        HapticType.LightImpact.Vibrate();
        point.Rub();
        if (point.IsWashed)
            Washed.Raise(point);
    }
}
