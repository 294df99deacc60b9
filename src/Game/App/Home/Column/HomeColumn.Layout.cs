/*
 * Computes the cell of each entry and moves buttons, the "more" button and the tray there. Arrange
 * is the centre: it lets Light choose the lamp's entry, lays out the rest through CellOf and
 * PlaceOf, animates each with Place and ends with SlideTray. Turn changes IsOpen and then calls
 * Arrange, which can close the column again when too few entries are left to fold. While the
 * column is open, OnDown listens for touches.
 */
namespace Lumora;

// Where everything stands, in units from the corners. On a 3:4 screen all of it is smaller.
public sealed partial class HomeColumn
{
    /// <summary>Of a button's picture, as its template has it.</summary>
    private const float PictureWidth = 2.67f;
    /// <summary>So many stand open. Of more, so many stay beside the lowest cell, which folds the others away.</summary>
    private const int MostOpen = 4, MostWhenFolded = 3;
    private const float FirstCell = 6, UnderBars = 4.2f, PictureAboveMiddle = 0.18f, TrayMargin = 0.12f, TrayBeyondEdge = 1;
    private const float UnfoldTime = 0.25f, FoldTime = 0.18f, Stagger = 0.04f, CloseUpTime = 0.3f;

    [Stored] private BaseButton _more = null!;
    [Stored] private Image _morePicture = null!;
    [Stored] private Text _foldedCount = null!;
    [Stored] private ItemNotificationView _moreBadge = null!;
    [Stored] private Sprite _closedSprite = null!, _openSprite = null!;
    [Stored] private Image _tray = null!;
    [Stored] private BoxCollider2D _trayTouch = null!;

    private Tween? _trayMove;

    /// <summary>All buttons stand in sight.</summary>
    public bool IsOpen { get; private set; }
    public BaseButton More => _more;

    private static Vector2 Cell => Vector2.Lerp(new(2.53f), new(2.27f, 2.16f), LowScreen.Share);
    private static float FromEdge => float.Lerp(1.5f, 1.36f, LowScreen.Share);
    /// <summary>
    /// Makes a picture 2 units wide, or 1.7 on the lowest screen: 2 / 2.67 is a scale of about
    /// 0.75.
    /// </summary>
    private static float Scale => float.Lerp(2, 1.7f, LowScreen.Share) / PictureWidth;
    private bool IsUpwards => _anchor.Anchor == Anchor.LowerRight;

    public bool IsFolded(Component button) => !IsOpen && _entries.Find(entry => entry.Button == button) is { IsShown: false };

    protected override void OnWake() => _more.Click += () => Turn(!IsOpen);

    private void Fold(bool animated)
    {
        if (IsOpen)
            Turn(false, animated);
    }

    private void Turn(bool isOpen, bool animated = true)
    {
        if (isOpen == IsOpen)
            return;
        IsOpen = isOpen;
        // Removing before adding keeps the handler subscribed at most once.
        InputManager.Down -= OnDown;
        if (isOpen)
            InputManager.Down += OnDown;
        Arrange(animated);
    }

    // A tap beside the tray folds it, and does what it would have done without.
    private void OnDown(RawInputData press)
    {
        // The open tray also covers the cell of the "more" button. A press on that button
        // therefore does not fold here, and its click can close the column instead of opening it
        // again.
        if (!_trayTouch.Contains(CameraManager.GetWorldPosition(_tray.Object.Layer, press.Point.Position).AsVector2()))
            Fold(animated: true);
    }

    private void OnChosen(View view) => Fold(animated: true);

    private void Arrange(bool animated)
    {
        // Must come first, because it may change _lit, which the row leaves out.
        Light(animated);
        var row = _entries.Where(entry => entry != _lit).ToArray();
        var folds = row.Length > MostOpen;
        // Closes directly, since Turn would call Arrange again from within.
        if (!folds && IsOpen)
        {
            IsOpen = false;
            InputManager.Down -= OnDown;
        }
        var pile = PlaceOf(0, 0);
        foreach (var (index, entry) in row.Index())
        {
            var isShown = IsOpen || !folds || index < MostWhenFolded;
            var (column, line) = CellOf(index, folds);
            Place(entry, _cells, isShown ? PlaceOf(column, line) : pile, isShown, Scale, animated, Math.Max(0, index - MostWhenFolded) * Stagger);
        }

        _more.SetVisible(folds);
        _more.LocalPosition2D = pile;
        _more.Transform.SetLocalScaleXY(Scale * PictureWidth / 2);
        _morePicture.Sprite = IsOpen ? _openSprite : _closedSprite;
        _foldedCount.Value = IsOpen ? "" : $"+{row.Length - MostWhenFolded}";
        _moreBadge.SetValue(!IsOpen && row.Skip(MostWhenFolded).Any(static entry => entry.HasNews) ? 1 : 0);
        SlideTray(folds ? row.Length : 0, animated);
    }

    /// <summary>Nothing that was in sight moves when the others come.</summary>
    private static (int Column, int Line) CellOf(int index, bool folds) => (folds, index - MostWhenFolded) switch
    {
        (false, _) => (0, index),
        (true, < 0) => (0, index + 1),
        (true, <= MostWhenFolded and var beside) => (1, beside),
        (true, var above) => ((above - MostWhenFolded - 1) % 2, MostWhenFolded + 1 + (above - MostWhenFolded - 1) / 2),
    };

    /// <summary>
    /// X is negative because it counts leftwards from the right corner. On a normal screen, cell
    /// (0, 0) above "Play" gives -1.5 and 6 + 1.265 + 0.18 = 7.445.
    /// </summary>
    private Vector2 PlaceOf(int column, int line)
    {
        var (cell, middle) = (Cell, (line + 0.5f) * Cell.Y);
        return new(-FromEdge - column * cell.X, (IsUpwards ? FirstCell + middle : -UnderBars - middle) + PictureAboveMiddle);
    }

    private void Place(Entry entry, Transform holder, Vector2 place, bool isShown, float scale, bool animated, float delay = 0)
    {
        // An entry whose button is still loading keeps its index, so its cell stays empty until
        // then.
        if (entry.Button is not { } button)
            return;
        entry.Move?.Kill();
        var isNew = !entry.IsPlaced;
        entry.IsPlaced = true;
        if (button.Parent != holder)
        {
            // The position is read before the parent changes and restored after it, so the move
            // starts where the button was seen.
            var before = button.Position;
            holder.Hold(button);
            if (!isNew)
                button.Position = before;
            SetInLamp(button, holder == _lampPlace);
        }
        var wasShown = entry.IsShown;
        entry.IsShown = isShown;
        if (isShown)
            button.Object.SetActive(true);
        // Comes after the object is switched on, because badges hide while it is off.
        if (isShown && !wasShown)
            entry.RenewBadges();

        var (fromPlace, fromScale, toScale) = (button.LocalPosition2D, isNew ? scale : button.Scale.X, isShown ? scale : 0);
        // A new button appears at its place without a move; Add then plays its own entrance.
        if (!animated || isNew || (fromPlace == place && fromScale == toScale))
        {
            Put(1);
            return;
        }
        var (time, ease) = (wasShown, isShown) switch { (false, _) => (UnfoldTime, Eases.OutBack), (_, false) => (FoldTime, Eases.InQuad), _ => (CloseUpTime, Eases.InOutSine) };
        // The final Put(1) gives a share of exactly 1, which switching off a folded button depends
        // on. The stagger delays only buttons that were hidden.
        entry.Move = Tween.Progress(Put, time).With(ease).After(wasShown ? 0 : delay).OnCompleted(() => Put(1)).EndWith(button);

        void Put(float share)
        {
            button.LocalPosition = new(Vector2.Lerp(fromPlace, place, share), 0);
            // OutBack runs past 1. If a button is arranged again while it is still folding away,
            // that would turn its scale negative.
            button.Transform.SetLocalScaleXY(Math.Max(0, float.Lerp(fromScale, toScale, share)));
            if (share == 1 && !isShown)
                button.Object.SetActive(false);
        }
    }

    private void SlideTray(int count, bool animated)
    {
        // One is added for the "more" cell and one to round up: 8 entries need 9 cells, so (8 + 2)
        // / 2 = 5 lines.
        var (cell, lines) = (Cell, Math.Max(MostOpen, (count + 2) / 2));
        if (IsOpen)
        {
            // Reaches from the far side of column 1, which is 1.5 cells beyond the middle of
            // column 0, to one unit past the screen's edge.
            var width = FromEdge + 1.5f * cell.X + TrayMargin + TrayBeyondEdge;
            _trayTouch.Size = _tray.Size = new(width, lines * cell.Y + 2 * TrayMargin);
            _tray.SetLocalPositionY((IsUpwards ? 1 : -1) * ((IsUpwards ? FirstCell : UnderBars) + lines * cell.Y / 2));
        }
        var (shown, hidden) = (TrayBeyondEdge - _tray.Size.X / 2, _tray.Size.X / 2 + TrayBeyondEdge);
        _trayMove?.Kill();
        // Also jumps when the tray is reopened while still sliding out, as its object is then
        // still active.
        if (!animated || IsOpen == _tray.Object.Active)
        {
            _tray.SetLocalPositionX(IsOpen ? shown : hidden);
            _tray.Object.SetActive(IsOpen);
            return;
        }
        _tray.Object.SetActive(true);
        if (IsOpen)
            _tray.SetLocalPositionX(hidden);
        _trayMove = _tray.Transform.MoveLocalXTo(IsOpen ? shown : hidden, IsOpen ? UnfoldTime : FoldTime).With(IsOpen ? Eases.OutBack : Eases.InQuad)
            .OnCompleted(() => _tray.Object.SetActive(IsOpen)).EndWith(_tray);
    }
}
