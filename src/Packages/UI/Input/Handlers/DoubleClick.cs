using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>
/// Who taps on at one place means what was there at first: whatever else has come under the finger, or takes another price, is not meant
/// until the finger has paused.
/// </summary>
public static class DoubleClick
{
    /// <summary>Seconds without a press. After a payment, and for a box that opens, there must be more.</summary>
    private const double Pause = 0.3, LongPause = 0.5;
    /// <summary>How far the finger strays meanwhile, as a share of the screen's width.</summary>
    private const float Straying = 0.05f;

    // One release may click a card and the button on it.
    private static readonly List<IControl> Clicked = [];
    private static InputPoint _point;
    private static double _time = -LongPause, _pause = Pause;
    private static bool _hasPaused = true;
    /// <summary>Where the last click that was a payment lay. A tap elsewhere in between changes nothing.</summary>
    private static (Vector2 Place, double Time) _paid = (default, -LongPause);
    private static bool _paysAgain;

    /// <summary>The control does something else from now on, as if another one stood in its place.</summary>
    public static void Renew(IClickable control) => Clicked.Remove(control);

    /// <summary>The last click was one. Another at that place would pay again.</summary>
    public static void OnPaid() => _paid = (_point.Position, Clock.RealTime);

    /// <summary>For what is tapped without being an <see cref="IClickable"/>, too.</summary>
    public static void Note(IControl clicked, InputPoint point)
    {
        if (point.Frame != _point.Frame || point.Position != _point.Position)
            Clicked.Clear();
        Clicked.Add(clicked);
        (_point, _time) = (point, Clock.RealTime);
    }

    internal static void OnBoxOpening() => _pause = LongPause;

    /// <summary>Of each press, before any control hears of it. One that reaches nothing begins the pause anew as well.</summary>
    internal static void OnDown(InputPoint point)
    {
        _paysAgain = IsNear(point, _paid.Place) && Clock.RealTime - _paid.Time < LongPause;
        if (_paysAgain)
            _paid.Time = Clock.RealTime;
        var isThere = IsNear(point, _point.Position);
        _hasPaused = !isThere || Clock.RealTime - _time >= _pause;
        if (_hasPaused)
            _pause = Pause;
        if (isThere)
            _time = Clock.RealTime;
    }

    internal static bool IsMeantForAnother(IClickable pressed) => _paysAgain || (!_hasPaused && !Clicked.Contains(pressed)
        && !CameraManager.Raycast(_point.Position).Controls.Any(Clicked.Contains));

    private static bool IsNear(InputPoint point, Vector2 place) => Vector2.Distance(point.Position, place) < Screen.Width * Straying;
}
