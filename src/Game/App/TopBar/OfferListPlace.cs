using Lumora.Merge;
using Lumora.Shop;

namespace Lumora;

/// <summary>
/// At home the offers stand beside the rooms bar. Over a board they never cover a neighbour: where there is wall above
/// the heads or beside the board, they hang there on their sign, and else as a ticket behind the beginning of the order strip.
/// </summary>
public sealed class OfferListPlace : SafeAreaFit
{
    private enum Look { AtHome, Sign, Ticket }

    /// <summary>What the sign needs above the heads, and beside the board.</summary>
    private const float WallAbove = 3.4f, WallBeside = 2.4f;
    /// <summary>In the stage: the top of the heads but for a high hat, where the wall below the counter begins to show, and half the board.</summary>
    private const float Heads = 13.3f, Counter = 5.8f, HalfBoard = 7.51f;
    private const float AwningHeight = 1.68f, SignY = 2.3f;
    /// <summary>From the right edge of the screen to the middle.</summary>
    private const float SignX = 1.2f;
    /// <summary>From the left edge, or the post, and from the top.</summary>
    private const float TicketX = 0.95f, TicketY = 2.06f;
    /// <summary>Before the awning, behind everybody at the counter, and not yet behind the board's masks.</summary>
    private const float BehindNeighbours = 0.92f;

    /// <summary>The middle of the list's upper edge.</summary>
    [Stored] private Vector2 _atHome;
    [Stored] private float _homeScale, _signScale;
    /// <summary>What the list hangs on over a board.</summary>
    [Stored] private SceneObject _sign = null!, _ticket = null!;
    /// <summary>The dots below the offers. On a ticket they stand higher.</summary>
    [Stored] private Transform _dots = null!;
    [Stored] private float _dotsOnTicket;
    [Stored] private BoxCollider2D _touch = null!;
    [Stored] private Transform _slider = null!, _bank = null!;

    /// <summary>From the list to the bank, which waits beyond the nearer edge of the screen.</summary>
    private const float WayToBank = 16;
    /// <summary>In the ticket's place the bank is as wide as that, and hangs a little lower, or it would cover a counter.</summary>
    private const float BankOnTicket = 0.64f, BankBelowTicket = 0.3f;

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
        Transform.Position = Transform.Position with { Z = IsTicket ? BehindNeighbours : Transform.Parent!.Position.Z };
        Transform.SetLocalScaleXY(scale);
        // The list hangs by its upper edge, the ticket by its middle.
        _slider.SetLocalPositionY(IsTicket ? -_touch.Transform.LocalPosition.Y : 0);
        _bank.SetLocalPositionX(IsTicket ? -WayToBank : WayToBank);
        _bank.SetLocalPositionY(_touch.Transform.LocalPosition.Y - (IsTicket ? BankBelowTicket : 0));
        _bank.SetLocalScaleXY(IsTicket ? BankOnTicket : 1);
        foreach (var button in AllBelow<SpecialOfferButton>())
            button.SetTicket(IsTicket);
    }

    protected override void OnLateUpdate()
    {
        // The strip makes room for the post.
        if (!IsTicket || GameService.CurrentGameContainer.GameController is not { } board || board == null)
            return;
        var x = _ticketX + board.GetMechanics<TasksMechanics>()!.TaskList.LocalPosition.X;
        if (Transform.LocalPosition.X != x)
            Transform.SetLocalPositionX(x);
    }
}
