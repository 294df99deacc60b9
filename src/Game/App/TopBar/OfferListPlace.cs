using Lumora.Merge;
using Lumora.Shop;

namespace Lumora;

/// <summary>Places the list of offers in the top bar. On the main page it stands beside the bar of rooms. Above a board it hangs on a sign where the
/// wall has enough room, and otherwise on a small ticket at the beginning of the order strip, in front of the customers.</summary>
public sealed class OfferListPlace : SafeAreaFit
{
    private enum Look { AtHome, Sign, Ticket }

    /// <summary>The free height above the customers' heads that the sign needs, in units of the world.</summary>
    private const float WallAbove = 3.4f;
    /// <summary>The free width beside the board that the sign needs, in units of the world.</summary>
    private const float WallBeside = 2.4f;
    /// <summary>The top of the customers' heads, without high hats, as a height on the stage.</summary>
    private const float Heads = 13.3f;
    /// <summary>The height on the stage at which the sign hangs beside the board, below the customers' counter.</summary>
    private const float Counter = 5.8f;
    /// <summary>Half the width of the board, in the stage's own units.</summary>
    private const float HalfBoard = 7.51f;
    private const float AwningHeight = 1.68f, SignY = 2.3f;
    /// <summary>The distance from the right edge of the screen to the middle of the sign.</summary>
    private const float SignX = 1.2f;
    /// <summary>The distance of the ticket from the left edge of the screen. The ticket moves along with the order strip.</summary>
    private const float TicketX = 0.95f;
    /// <summary>The distance of the ticket from the top of the screen.</summary>
    private const float TicketY = 2.36f;

    /// <summary>The place of the list on the main page, measured at the middle of its upper edge.</summary>
    [Stored] private Vector2 _atHome;
    [Stored] private float _homeScale, _signScale;
    /// <summary>The sign on which the list hangs above a board, where there is room for it.</summary>
    [Stored] private SceneObject _sign = null!;
    /// <summary>The ticket on which the list hangs above a board, where there is no room for the sign.</summary>
    [Stored] private SceneObject _ticket = null!;
    /// <summary>The dots below the offers. They stand higher on a ticket.</summary>
    [Stored] private Transform _dots = null!;
    [Stored] private float _dotsOnTicket;
    [Stored] private BoxCollider2D _touch = null!;
    [Stored] private Transform _slider = null!, _bank = null!;

    /// <summary>The distance from the list to the piggy bank, which waits beyond the nearer edge of the screen.</summary>
    private const float WayToBank = 16;
    /// <summary>The scale of the piggy bank when it takes the ticket's place. At full size it would cover a counter.</summary>
    private const float BankOnTicket = 0.64f;

    private bool _isOverBoard;
    private Vector2 _touchSize, _touchOffset;
    private float _ticketX;

    public bool IsTicket { get; private set; }

    public void MoveTo(bool isOverBoard)
    {
        _isOverBoard = isOverBoard;
        Fit();
    }

    protected override void OnWake() => (_touchSize, _touchOffset) = (_touch.Size, _touch.Offset);

    protected override void Fit(Rect area)
    {
        var stage = MergeStage.PlaceIn(area);
        var (look, place, scale) = (Look.AtHome, _atHome, _homeScale);
        if (_isOverBoard)
        {
            var right = area.MaxX - SignX;
            if (area.MaxY - AwningHeight - stage.At(Heads) >= WallAbove)
                (look, place, scale) = (Look.Sign, new(right, -SignY), _signScale);
            else if (area.MaxX - stage.Scale * HalfBoard >= WallBeside)
                (look, place, scale) = (Look.Sign, new(right, stage.At(Counter) - area.MaxY), _signScale);
            else
                (look, place, scale) = (Look.Ticket, new(_ticketX = area.X + TicketX, -TicketY), 1);
        }
        IsTicket = look == Look.Ticket;
        _sign.SetActive(look == Look.Sign);
        _ticket.SetActive(IsTicket);
        _dots.SetLocalPositionY(IsTicket ? _dotsOnTicket : 0);
        (_touch.Size, _touch.Offset) = IsTicket ? (SpecialOfferButton.TicketTouch, Vector2.Zero) : (_touchSize, _touchOffset);
        Transform.LocalPosition = new(place, Transform.LocalPosition.Z);
        Transform.SetLocalScaleXY(scale);
        // The list hangs by its upper edge, and the ticket by its middle.
        _slider.SetLocalPositionY(IsTicket ? -_touch.Transform.LocalPosition.Y : 0);
        _bank.SetLocalPositionX(IsTicket ? -WayToBank : WayToBank);
        _bank.SetLocalScaleXY(IsTicket ? BankOnTicket : 1);
        foreach (var button in AllBelow<SpecialOfferButton>())
            button.SetTicket(IsTicket);
    }

    protected override void OnLateUpdate()
    {
        // The ticket moves sideways with the order strip, which makes room for the post. It stays there while it leaves after the board.
        if (!IsTicket || GameService.CurrentGameContainer.GameController is not { } board || board == null || board.WhileOpen.IsCancellationRequested)
            return;
        var x = _ticketX + board.GetMechanics<TasksMechanics>()!.TaskList.LocalPosition.X;
        if (Transform.LocalPosition.X != x)
            Transform.SetLocalPositionX(x);
    }
}
