using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>The second half of a double click is not meant for whatever has just taken the place of what was clicked.</summary>
public static class DoubleClick
{
    /// <summary>Seconds from a click to the next press.</summary>
    private const double Pause = 0.3;
    /// <summary>How far the finger strays between the two, as a share of the screen's width.</summary>
    private const float Straying = 0.05f;

    // One release may click a card and the button on it.
    private static readonly List<IClickable> Clicked = [];
    private static InputPoint _point;
    private static double _time = -Pause;

    /// <summary>The control does something else from now on, as if another one stood in its place.</summary>
    public static void Renew(IClickable control) => Clicked.Remove(control);

    internal static bool IsMeantForAnother(IClickable pressed, InputPoint point) =>
        Clock.RealTime - _time < Pause
        && !Clicked.Contains(pressed)
        && Vector2.Distance(point.Position, _point.Position) < Screen.Width * Straying
        && !CameraManager.Raycast(_point.Position).Controls.Any(static control => control is IClickable still && Clicked.Contains(still));

    internal static void Note(IClickable clicked, InputPoint point)
    {
        if (point.Frame != _point.Frame || point.Position != _point.Position)
            Clicked.Clear();
        Clicked.Add(clicked);
        (_point, _time) = (point, Clock.RealTime);
    }
}
