namespace Lumora.MiniGames;

/// <summary>The washcloth. It moves to the finger wherever that touches the screen, and leans into each stroke.</summary>
public sealed class ShowerBrush : DragElement
{
    private const float FadeTime = 0.3f, LeanTime = 0.12f, MostLean = 16, LeanPerUnit = 26;
    /// <summary>The shortest stroke that counts, in units of the world. Shorter ones come from a trembling hand.</summary>
    private const float ShortestStroke = 0.7f;

    [Stored] private float _radius = 1;
    /// <summary>The area in which the washcloth can move, in units of the world.</summary>
    [Stored] private Rect _bounds = new(-8, -12, 16, 24);
    [Stored] private List<Image> _images = [];
    [Stored] private Transform? _leaning;

    private Vector2 _last, _strokeStart, _strokeWay;
    private float _lean;

    /// <summary>Raised in each frame in which the washcloth is held, even if it does not move.</summary>
    public event Action? Moved;
    /// <summary>Raised when a stroke changes its direction, as in rubbing.</summary>
    public event Action? Turned;

    /// <summary>Whether the washcloth follows the finger.</summary>
    public bool CanMove { get; set; }
    /// <summary>The radius within which the washcloth washes, in the units of its parent.</summary>
    public float Radius => _radius;

    public void Init()
    {
        CanMove = false;
        foreach (var image in _images)
        {
            image.KillTweens();
            image.Color = image.Color with { A = 1 };
            image.Enabled = false;
        }
    }

    public void SetSprite(Sprite? sprite)
    {
        foreach (var image in _images)
        {
            image.Sprite = sprite;
            image.SetNativeSize();
            image.Enabled = true;
        }
    }

    public override void OnDown(InputPoint point)
    {
        base.OnDown(point);
        _last = _strokeStart = Clamped(TouchPosition);
        _strokeWay = Vector2.Zero;
    }

    public override void OnHold(InputPoint point)
    {
        if (!CanMove)
            return;
        base.OnHold(point);
        Lean(Position2D - _last);
        Stroke();
        _last = Position2D;
        Moved.Raise();
    }

    public Task DoHide() => Task.WhenAll(_images.Select(image => image.DOFade(0, FadeTime).Ended(Alive)));

    protected override Vector3 Move(Vector2 touchPosition) => base.Move(Clamped(touchPosition));
    protected override void OnDroppedOver(IDragItemHoverable? hoverable) { }

    private Vector2 Clamped(Vector2 place) => Vector2.Clamp(place, _bounds.Position, _bounds.Position + _bounds.Size);

    private void Lean(Vector2 step)
    {
        if (_leaning is null)
            return;
        var wanted = Math.Clamp(-step.X * LeanPerUnit, -MostLean, MostLean);
        _lean = float.Lerp(_lean, wanted, Math.Min(1, Clock.Delta / LeanTime));
        _leaning.LocalAngles = new(0, 0, _lean);
    }

    private void Stroke()
    {
        var way = Position2D - _strokeStart;
        if (Vector2.Dot(Position2D - _last, _strokeWay) < 0)
        {
            if (_strokeWay.Length() > ShortestStroke)
                Turned.Raise();
            (_strokeStart, _strokeWay) = (_last, Vector2.Zero);
        }
        else if (way.LengthSquared() > _strokeWay.LengthSquared())
            _strokeWay = way;
    }
}
