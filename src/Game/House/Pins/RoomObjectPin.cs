namespace Lumora.House;

/// <summary>The pin on something that can be done now. It shows the price, unless the task is a choice.</summary>
public sealed class RoomObjectPin : Element
{
    /// <summary>How far a pin stays from the screen's upper edge, in units: the height of the room page's bars there and half a pin.</summary>
    private const float TopMargin = 5.9f;
    /// <summary>How far a pin stays from the screen's lower edge, in units: the height of the room page's bars there and half a pin.</summary>
    private const float BottomMargin = 4.8f;

    private static readonly Anchor[] CornersByPreference = [Anchor.UpperLeft, Anchor.UpperRight, Anchor.LowerLeft, Anchor.LowerRight];

    [Stored] private Vector2 _size;
    [Stored] private BaseButton _button = null!;
    [Stored] private Image _icon = null!;
    [Stored] private PriceView? _priceView;
    [Stored] private DiscountBadge? _discountBadge;
    [Stored] private SerializedDictionary<RoomTaskType, Sprite> _icons = [];
    [Stored] private BaseUiAnimation _animation = null!;

    private RoomTaskData? _taskData;
    private RoomView _roomView = null!;
    private int _roomPart;
    private Anchor[] _validAnchors = [];
    private float _ownHeight;

    public Action? Clicked { get; set; }
    public Action? DiscountClicked { get; set; }

    /// <summary>Whether the pin is shown, from the start of its showing to the start of its hiding.</summary>
    public bool IsShown { get; private set; }
    public BaseButton Button => _button;
    public DiscountBadge? DiscountBadge => _discountBadge;
    public RoomTaskData? Data => _taskData;
    public string? Id => _taskData?.Id;
    public override Vector2 Size => _size;
    public override Bounds Bounds => new(Position, new(_size, 0));

    /// <summary>The area of the pin with its badge at all four corners.</summary>
    public Bounds CommonBounds => _discountBadge == null ? Bounds : CornersByPreference.Select(_discountBadge.GetBounds).Aggregate(Bounds, static (all, one) => all.Enclose(one));

    public void Init(RoomView roomView, Room room, int roomPart, string id)
    {
        (_roomView, _roomPart, _ownHeight) = (roomView, roomPart, LocalPosition.Y);
        _taskData = HouseStorage.GetRoomTaskData(room, id);
        _animation.Hide();
        Object.SetActive(false);
    }

    public void SetData(RoomTaskData taskData)
    {
        _taskData = taskData;
        _icon.Sprite = _icons[taskData.RoomTaskType];
        if (_priceView != null && taskData.Price is SingleTaskPrice { Price: var price })
            _priceView.SetData(price);
    }

    public Task DoShow()
    {
        IsShown = _button.Collider!.Enabled = true;
        UpdateBadge();
        Object.SetActive(true);
        return _animation.DoShow(0);
    }

    public async Task DoHide()
    {
        if (!IsShown)
            return;
        IsShown = _button.Collider!.Enabled = false;
        await _animation.DoHide(0);
        if (this != null && !IsShown)
            Object.SetActive(false);
    }

    /// <summary>Lets the pin bounce once, to catch the player's eye.</summary>
    public void Nod()
    {
        _button.Transform.KillTweens();
        _button.Transform.SetLocalScaleXY(1).PunchScale(new(0.22f, 0.22f, 0), 0.5f, vibrato: 6);
    }

    /// <summary>
    /// Finds the corners at which the pin's badge stays inside its part of the room and off the other pins, and keeps them. It measures where
    /// everything will come to rest, since a pin may never have been shown and the room may still be gliding back from the cards.
    /// </summary>
    public PinContactInfo GetContactInfo(IReadOnlyList<RoomObjectPin> pins)
    {
        if (_discountBadge is not { } badge)
            return new(this, []);
        foreach (var pin in pins)
            pin.KeepInSight();
        var atRest = _roomView.GetWorkAreaBounds(_roomPart);
        var area = atRest with { Center = atRest.Center + new Vector3(0, _roomView.Position.Y, 0) };
        Bounds[] others = [.. pins.Where(pin => pin != this).Select(static pin => pin.Bounds)];
        _validAnchors = Array.FindAll(CornersByPreference, corner => badge.GetBounds(corner) is var tag && IsInside(tag, area) && !others.Any(other => Touch(tag, other)));
        return new(this, _validAnchors);
    }

    protected override void OnWake()
    {
        _button.Click += () => Clicked?.Invoke();
        _discountBadge?.Clicked += () => DiscountClicked?.Invoke();
    }

    protected override void OnEnable()
    {
        Screen.Changed += KeepInSight;
        HouseStorage.Reloaded += ShowNewPrice;
        KeepInSight();
    }

    protected override void OnDisable()
    {
        Screen.Changed -= KeepInSight;
        HouseStorage.Reloaded -= ShowNewPrice;
    }

    private static bool IsInside(Bounds inner, Bounds outer) =>
        inner.Min.X > outer.Min.X && inner.Max.X < outer.Max.X && inner.Min.Y > outer.Min.Y && inner.Max.Y < outer.Max.Y;

    private static bool Touch(Bounds a, Bounds b) => a.Min.X <= b.Max.X && b.Min.X <= a.Max.X && a.Min.Y <= b.Max.Y && b.Min.Y <= a.Max.Y;

    /// <summary>Keeps the pin on the screen. A low screen shows less of the room than its drawing has.</summary>
    private void KeepInSight()
    {
        var half = RoomView.HalfScreenHeight;
        Transform.SetLocalPositionY(Math.Max(BottomMargin - half, Math.Min(_ownHeight, half - TopMargin)));
    }

    /// <summary>Shows the price that holds now, because that is what a tap pays.</summary>
    private void ShowNewPrice()
    {
        if (Id is null || HouseStorage.GetRoomTaskData(_roomView.Room, Id) is not { } data)
            return;
        SetData(data);
        UpdateBadge();
    }

    private void UpdateBadge()
    {
        if (_discountBadge == null)
            return;
        _discountBadge.Object.SetActive(false);
        if (_taskData?.Price is not SingleTaskPrice price || _validAnchors is not [var corner, ..]
            || DiscountManager.GetDiscount(_taskData, checkExpired: true, tier: 0) is not { } discount)
            return;
        _discountBadge.SetData(price.Price, discount, corner);
        _discountBadge.Object.SetActive(true);
    }
}
