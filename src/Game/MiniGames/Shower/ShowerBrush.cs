namespace Lumora.MiniGames;

/// <summary>The washcloth. It goes to the finger wherever that touches the screen, and leans into each stroke.</summary>
public sealed class ShowerBrush : DragElement
{
    private const float FadeTime = 0.3f, LeanTime = 0.12f, MostLean = 16, LeanPerUnit = 26;
    /// <summary>A stroke shorter than this is a tremble of the hand.</summary>
    private const float ShortestStroke = 0.7f;

    [Stored] private float _radius = 1;
    /// <summary>Where it may go, in the world.</summary>
    [Stored] private Rect _bounds = new(-8, -12, 16, 24);
    [Stored] private List<Image> _images = [];
    [Stored] private Transform? _leaning;

    private Vector2 _last, _strokeStart, _strokeWay;
    private float _lean;

    /// <summary>For each moment in which it is held, also when it rests.</summary>
    public event Action? Moved;
    /// <summary>The hand has changed its direction, as it does in rubbing.</summary>
    public event Action? Turned;

    /// <summary>It follows the finger.</summary>
    public bool CanMove { get; set; }
    /// <summary>Of what it washes, in the units of its parent.</summary>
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
