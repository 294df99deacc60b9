using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>
/// Refuses clicks that the player did not mean. Somebody who taps on at one place means the control that was there at first. Another one that has
/// come under the finger, or one that now takes another price, cannot be clicked until the finger has paused.
/// </summary>
public static class DoubleClick
{
    /// <summary>The seconds without a press that end a series of taps.</summary>
    private const double Pause = 0.3;
    /// <summary>The seconds without a press that end a series of taps after a payment, or when a box opens.</summary>
    private const double LongPause = 0.5;
    /// <summary>How far the finger may stray between two taps at one place, as a share of the screen's width.</summary>
    private const float Straying = 0.05f;

    // One release may click a card and the button on it.
    private static readonly List<IControl> Clicked = [];
    private static InputPoint _point;
    private static double _time = -LongPause, _pause = Pause;
    private static bool _hasPaused = true;
    /// <summary>Where and when the last click that was a payment happened. A tap elsewhere in between changes nothing.</summary>
    private static (Vector2 Place, double Time) _paid = (default, -LongPause);
    private static bool _paysAgain;

    /// <summary>Treats the control as another one from now on, because it does something else.</summary>
    public static void Renew(IClickable control) => Clicked.Remove(control);

    /// <summary>Marks the last click as a payment. Another click at that place would pay again.</summary>
    public static void OnPaid() => _paid = (_point.Position, Clock.RealTime);

    /// <summary>Remembers a click. Also called for what is tapped without being an <see cref="IClickable"/>.</summary>
    public static void Note(IControl clicked, InputPoint point)
    {
        if (point.Frame != _point.Frame || point.Position != _point.Position)
            Clicked.Clear();
        Clicked.Add(clicked);
        (_point, _time) = (point, Clock.RealTime);
    }

    internal static void OnBoxOpening() => _pause = LongPause;

    /// <summary>Called for each press before any control hears of it. A press that reaches nothing begins the pause anew as well.</summary>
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
