using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>What the pointer does at one moment. None is a flag too: a sample without an event has exactly this value.</summary>
[Flags]
public enum TouchState
{
    None = 1,
    Down = 2,
    Up = 4,
    Pressed = 8,
}

/// <summary>The pointer at one moment.</summary>
public struct InputPoint
{
    /// <summary>Where the touched camera sees the point in the world. Zero when nothing was hit.</summary>
    public Vector3 WorldPosition;

    /// <summary>The number of the finger, or 0 for the mouse.</summary>
    public int FingerId { get; private set; }
    /// <summary>The place in pixels, always inside the screen.</summary>
    public Vector2 Position { get; private set; }
    public TouchState TouchState { get; private set; }
    /// <summary>The number of the frame, in the input manager's own count.</summary>
    public int Frame { get; internal set; }

    public void SetInput(Touch touch) => Set(touch.Position, touch.Finger, touch.Phase switch
    {
        TouchPhase.Began => TouchState.Down,
        TouchPhase.Moved or TouchPhase.Stationary => TouchState.Pressed,
        TouchPhase.Ended or TouchPhase.Cancelled => TouchState.Up,
        _ => throw new ArgumentOutOfRangeException(nameof(touch)),
    });

    /// <summary>Sets the point from the state of the mouse at the end of the frame's events.</summary>
    public void SetInput(int mouseButton) =>
        Set(Input.MousePosition, 0, Input.IsHeld(mouseButton) ? TouchState.Pressed : TouchState.None);

    /// <summary>Sets the point from one event of the mouse. A button that goes down is held at once; on its way up it is not held any more.</summary>
    public void SetInput(PointerEvent mouse) => Set(mouse.Position, 0, mouse.Phase switch
    {
        PointerPhase.Down => TouchState.Down | TouchState.Pressed,
        PointerPhase.Up or PointerPhase.Cancelled => TouchState.Up,
        _ => TouchState.None,
    });

    public void SetFakeInput(Vector2 position, int fingerId, params ReadOnlySpan<TouchState> states)
    {
        var all = TouchState.None;
        foreach (var state in states)
            all |= state;
        Set(position, fingerId, all);
    }

    public readonly bool HasPointState(TouchState state) => (TouchState & state) == state;

    public static Vector2 ClampToScreenSize(Vector2 vector) => ClampToScreenSize(vector.X, vector.Y);
    public static Vector2 ClampToScreenSize(float x, float y) => new(x.Clamp(1, Screen.Width - 1), y.Clamp(1, Screen.Height - 1));

    private void Set(Vector2 position, int finger, TouchState state) =>
        (Position, FingerId, TouchState) = (ClampToScreenSize(position), finger, TouchState.None | state);
}
