using System.Numerics;

namespace Engine;

public enum PointerPhase { Down, Moved, Up, Cancelled }

/// <summary>What a finger or the mouse did, in the order of the events. Positions in screen pixels from the lower left.</summary>
public readonly record struct PointerEvent(PointerPhase Phase, int Finger, int Button, Vector2 Position, bool IsTouch);

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

public readonly record struct Touch(int Finger, Vector2 Position, Vector2 Delta, TouchPhase Phase);

/// <summary>Pointers, wheel and keys of this frame.</summary>
public static class Input
{
    /// <summary>Everything since the last frame, also a press and a release that fell between two.</summary>
    public static IReadOnlyList<PointerEvent> Events => throw new NotImplementedException();
    public static bool IsMousePresent => throw new NotImplementedException();
    public static Vector2 MousePosition => throw new NotImplementedException();
    /// <summary>False while the mouse is outside the window or over the bars beside the game.</summary>
    public static bool IsMouseInside => throw new NotImplementedException();
    public static Vector2 Wheel => throw new NotImplementedException();
    public static IReadOnlyList<Touch> Touches => throw new NotImplementedException();
    public static bool IsHeld(int button) => throw new NotImplementedException();

    public static bool WentDown(Key key) => throw new NotImplementedException();
    public static bool IsDown(Key key) => throw new NotImplementedException();

    internal static void StepFrame() { }
}

public enum Key
{
    None, Escape, Enter, Backspace, Delete, Tab, Space, Left, Right, Up, Down, Home, End,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}
