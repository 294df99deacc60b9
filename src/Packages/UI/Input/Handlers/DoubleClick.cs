using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>
/// Who taps on at one place means what was there at first: something else that has come under the finger, or a price that was paid
/// with the last tap, is not meant until the finger has paused.
/// </summary>
public static class DoubleClick
{
    /// <summary>Seconds between a click and the next press that part the two.</summary>
    private const double Pause = 0.3;
    /// <summary>The same for a finger that drums, and after a payment.</summary>
    private const double LongPause = 0.5;
    /// <summary>How far the finger strays between the two, as a share of the screen's width.</summary>
    private const float Straying = 0.05f;

    // One release may click a card and the button on it.
    private static readonly List<IControl> Clicked = [];
    private static InputPoint _point;
    private static double _time = -LongPause, _pause = Pause;
    private static bool _hasPaused = true;

    /// <summary>The control does something else from now on, as if another one stood in its place.</summary>
    public static void Renew(IClickable control) => Clicked.Remove(control);

    /// <summary>Whatever is there would cost once more.</summary>
    public static void OnPaid()
    {
        Clicked.Clear();
        (_time, _pause) = (Clock.RealTime, LongPause);
    }

    /// <summary>For a thing that hears of its taps by itself. Such things are drummed on.</summary>
    public static void NoteTap(IHoldable tapped, InputPoint point)
    {
        Note(tapped, point);
        _pause = LongPause;
    }

    /// <summary>Each press, also one that reaches nothing: the pause begins anew.</summary>
    internal static void OnDown(InputPoint point)
    {
        var isElsewhere = Vector2.Distance(point.Position, _point.Position) >= Screen.Width * Straying;
        var rest = isElsewhere ? double.MaxValue : Clock.RealTime - _time;
        (_hasPaused, _pause) = (rest >= _pause, rest < LongPause ? LongPause : Pause);
        if (!isElsewhere)
            _time = Clock.RealTime;
    }

    internal static bool IsMeantForAnother(IClickable pressed) => !_hasPaused && !Clicked.Contains(pressed)
        && !CameraManager.Raycast(_point.Position).Controls.Any(Clicked.Contains);

    internal static void Note(IControl clicked, InputPoint point)
    {
        if (point.Frame != _point.Frame || point.Position != _point.Position)
            Clicked.Clear();
        Clicked.Add(clicked);
        (_point, _time) = (point, Clock.RealTime);
    }
}
