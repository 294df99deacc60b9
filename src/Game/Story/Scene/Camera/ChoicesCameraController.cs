namespace Lumora.Story;

/// <summary>Places, moves and zooms the camera through which its scene is seen. The camera stands at z 0 meanwhile.</summary>
public sealed class ChoicesCameraController : Component
{
    public sealed class CameraPosition
    {
        [Stored] private string _key = "";
        [Stored] private Vector2 _position;

        public string Key => _key;
        public Vector2 Position => _position;
    }

    public const string InitPoint = "Init";

    [Stored] private CameraPosition[] _cameraPoints = [];

    private readonly Dictionary<string, CameraPosition> _cache = [];
    private FlatCamera? _camera;
    private Transform? _followTransform;
    private float _followLerp = 1;
    private bool _isFollowingX, _isFollowingY;
    private Vector2 _followOffset;

    public IReadOnlyList<CameraPosition> CameraPoints => _cameraPoints;
    /// <summary>The camera that shows the scene's layer. Without one, nothing in this class has any effect.</summary>
    public FlatCamera? Camera => _camera != null ? _camera : _camera = CameraManager.GetFlatCamera(Object, useObjectLayer: false);

    /// <summary>The camera's position. Setting it ends following.</summary>
    public Vector3 Position
    {
        get => Camera != null ? Camera.Transform.Position : default;
        set
        {
            StopFollow();
            Put(value);
        }
    }

    public void Init()
    {
        if ((_cache.GetValueOrDefault(InitPoint) ?? _cameraPoints.FirstOrDefault()) is { } point)
            Put(new(point.Position, 0));
        SetZoomFactor(1);
        StopFollow();
    }

    /// <summary>Puts the camera back where the house needs it, which is seen through the same camera. A running movement ends.</summary>
    public void Reset()
    {
        KillTweens();
        Position = Vector3.Zero;
        SetZoomFactor(1);
    }

    public Vector3? GetPosition(string key) => _cache.TryGetValue(key, out var point) ? new(point.Position, 0) : null;

    public void SetZoomFactor(float zoomFactor)
    {
        if (Camera != null && Camera.ZoomFactor != zoomFactor)
            Camera.ZoomFactor = zoomFactor;
    }

    public Task DoMove(string key, float duration, Ease easing) =>
        _cache.TryGetValue(key, out var point) ? DoMove(point.Position, duration, easing) : Task.CompletedTask;

    /// <summary>Moves the camera to the point with this index. The first and the last point are not reached this way.</summary>
    public Task DoMove(int index, float duration, Ease easing) =>
        index >= 1 && index < _cameraPoints.Length - 1 ? DoMove(_cameraPoints[index].Position, duration, easing) : Task.CompletedTask;

    public Task DoMove(Vector2 position, float duration, Ease easing)
    {
        StopFollow();
        return Tween.Vector(() => Position, Put, new Vector3(position, 0), duration).With(easing).BindTo(this).Ended(Alive);
    }

    /// <summary>Lets the camera follow an object. In each frame it goes the share <paramref name="lerp"/> of the way that is left.</summary>
    public void Follow(Transform target, float lerp, bool followX, bool followY, Vector2 offset) =>
        (_followTransform, _followLerp, _isFollowingX, _isFollowingY, _followOffset) = (target, Math.Clamp(lerp, 0, 1), followX, followY, offset);

    public void StopFollow() => _followTransform = null;

    protected override void OnWake()
    {
        foreach (var point in _cameraPoints)
            if (!_cache.TryAdd(point.Key, point))
                Log.Error($"{Name} has two camera points called {point.Key}", this);
    }

    protected override void OnLateUpdate()
    {
        if (_followTransform == null)
            return;
        var way = _followTransform.Position + new Vector3(_followOffset, 0) - Position;
        Put(Position + way * new Vector3(_isFollowingX ? _followLerp : 0, _isFollowingY ? _followLerp : 0, 0));
    }

    private void Put(Vector3 position)
    {
        if (Camera != null)
            Camera.Transform.Position = position;
    }
}
