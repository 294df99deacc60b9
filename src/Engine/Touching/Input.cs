using System.Numerics;

namespace Engine;

public enum PointerPhase { Down, Moved, Up, Cancelled }

/// <summary>
/// A single action of a finger or the mouse. Positions are in screen pixels from the lower left. The mouse is finger 0 with its buttons from 0
/// (left). Touches have button 0 and count their fingers from 0.
/// </summary>
public readonly record struct PointerEvent(PointerPhase Phase, int Finger, int Button, Vector2 Position, bool IsTouch);

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

/// <summary>The state of one finger on the glass in this frame.</summary>
public readonly record struct Touch(int Finger, Vector2 Position, Vector2 Delta, TouchPhase Phase);

/// <summary>The pointers, wheel and keys of this frame. Hosts and tests feed it, and what they feed shows with the next frame.</summary>
public static class Input
{
    private static InputState State => Game.Current.Part<InputState>();

    /// <summary>
    /// Everything that the pointers did since the last frame, in its order, even a press and a release that fell between two frames.
    /// </summary>
    public static IReadOnlyList<PointerEvent> Events => State.Events;
    /// <summary>Whether there is a mouse. After a touch it counts as missing until it is used again.</summary>
    public static bool IsMousePresent => State.HasMouse;
    public static Vector2 MousePosition => State.MousePosition;
    /// <summary>Whether the mouse is over the game, and not outside the window or over the bars beside it.</summary>
    public static bool IsMouseInside => State.HasMouse && State.IsMouseInside;
    /// <summary>The notches that the wheel has turned since the last frame. A positive y scrolls up.</summary>
    public static Vector2 Wheel => State.Wheel;
    /// <summary>The fingers on the glass, the oldest first.</summary>
    public static IReadOnlyList<Touch> Touches => State.Touches;

    /// <summary>Whether a mouse button is down at the end of this frame's events.</summary>
    public static bool IsHeld(int button) => State.HeldButtons.Contains(button);

    public static bool WentDown(Key key) => State.PressedKeys.Contains(key);
    public static bool IsDown(Key key) => State.HeldKeys.Contains(key);

    /// <summary>The text that was typed since the last frame, with '\b' for each backspace and '\n' for enter.</summary>
    public static string Typed => State.Typed;
    /// <summary>The text that an input method holds for choosing, and that is not typed yet.</summary>
    public static string Composition => State.Composition;

    /// <summary>
    /// Adds an event for the next frame. Its position may lie outside the screen: a press that begins there is ignored, and one that began inside
    /// goes on at the edge.
    /// </summary>
    public static void Feed(PointerEvent pointer) => State.Feed(pointer);
    public static void FeedWheel(Vector2 notches) => State.FeedWheel(notches);
    /// <summary>Adds a change of a key for the next frame. A held key is fed again for each of its repeats.</summary>
    public static void Feed(Key key, bool down) => State.Feed(key, down);
    public static void FeedText(string text) => State.FeedText(text);
    public static void FeedComposition(string text) => State.Composition = text;
    public static void FeedMousePresent(bool present) => State.HasMouse = present;
    public static void FeedMouseLeft() => State.IsMouseInside = false;

    /// <summary>Cancels every press and releases every key, because their ends may never be heard of.</summary>
    public static void LetGo() => State.LetGo();

    internal static void StepFrame() => State.StepFrame();
}

public enum Key
{
    None, Escape, Enter, Backspace, Delete, Tab, Space, Left, Right, Up, Down, Home, End,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}
