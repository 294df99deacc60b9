/*
 * Takes pointers, keys, text and wheel turns as they arrive and turns them into one picture for
 * each frame. The Feed methods collect them in the _next fields, and StepFrame moves these into
 * the public ones and then works out keys, touches and mouse buttons. Presses are tracked twice:
 * _held follows them while feeding, to drop events that have no press, and Touches and HeldButtons
 * follow them by frame. HasMouse, IsMouseInside and Composition don't wait for StepFrame but
 * change at once.
 */
using System.Numerics;
using System.Text;

namespace Engine;

/// <summary>Gathers what the host feeds, and shows in each frame what came since the last one.</summary>
internal sealed class InputState
{
    /// <summary>
    /// _held has the presses that were let in and have not ended, each at its latest place, where
    /// LetGo cancels it. _lateEnds has the ends of touches that wait for the next frame.
    /// </summary>
    private readonly List<PointerEvent> _held = [], _lateEnds = [];
    private readonly List<(Key Key, bool Down)> _nextKeys = [];
    private readonly StringBuilder _nextTyped = new();
    private List<PointerEvent> _next = [];
    private Vector2 _nextWheel;

    public List<PointerEvent> Events = [];
    public readonly List<Touch> Touches = [];
    public readonly HashSet<int> HeldButtons = [];
    public readonly HashSet<Key> PressedKeys = [], HeldKeys = [];
    public string Typed = "", Composition = "";
    public Vector2 MousePosition, Wheel;
    public bool HasMouse = true, IsMouseInside;

    public void Feed(PointerEvent pointer)
    {
        // This is tested before the position is clamped, since a press outside would then seem to
        // lie on the edge.
        var isInside = new Rect(0, 0, Screen.Width, Screen.Height).Contains(pointer.Position);
        HasMouse = !pointer.IsTouch;
        IsMouseInside = HasMouse && isInside;

        var held = _held.FindIndex(h => IsSamePress(h, pointer));
        pointer = pointer with { Position = Vector2.Clamp(pointer.Position, Vector2.Zero, new(Screen.Width, Screen.Height)) };
        switch (pointer.Phase)
        {
            case PointerPhase.Down when held < 0 && isInside:
                _held.Add(pointer);
                break;
            case PointerPhase.Moved when held >= 0:
                _held[held] = _held[held] with { Position = pointer.Position };
                break;
            case PointerPhase.Moved when isInside && !pointer.IsTouch:
                break;
            case PointerPhase.Up or PointerPhase.Cancelled when held >= 0:
                _held.RemoveAt(held);
                break;
            default:
                // Drops a press that begins outside or is held already, an end without a press,
                // and a move without a press unless it is the mouse inside the screen.
                return;
        }

        // A fast mouse moves a dozen times a frame, and only the last place counts.
        if (pointer.Phase == PointerPhase.Moved && _next.Count > 0 && _next[^1] is { Phase: PointerPhase.Moved } last && IsSamePress(last, pointer))
            _next[^1] = pointer;
        else
            _next.Add(pointer);
    }

    public void Feed(Key key, bool down)
    {
        _nextKeys.Add((key, down));
        // While an input method offers its choices, it uses these keys for itself.
        if (down && Composition.Length == 0 && key is Key.Backspace or Key.Enter)
            _nextTyped.Append(key == Key.Enter ? '\n' : '\b');
    }

    public void FeedText(string text) => _nextTyped.Append(text);
    public void FeedWheel(Vector2 notches) => _nextWheel += notches;

    public void LetGo()
    {
        _next.AddRange(_held.Select(h => h with { Phase = PointerPhase.Cancelled }));
        _held.Clear();
        // Keys that still wait in _nextKeys need a release too, or the next StepKeys would leave
        // them held. The releases are gathered in a collection of their own before the list that
        // they are read from grows.
        _nextKeys.AddRange([.. _nextKeys.Select(k => k.Key).Concat(HeldKeys).Select(k => (k, false))]);
        Composition = "";
    }

    public void StepFrame()
    {
        (Events, _next) = (_next, Events);
        // After the swap this is the list of the frame before, so whoever keeps Events sees it
        // emptied and filled again.
        _next.Clear();
        (Wheel, _nextWheel) = (_nextWheel, Vector2.Zero);
        Typed = _nextTyped.Length == 0 ? "" : _nextTyped.ToString();
        _nextTyped.Clear();
        // Comes before the on-screen keyboard, which is told of Escape from the new PressedKeys.
        StepKeys();
        OnScreenKeyboard.StepFrame(Typed, PressedKeys.Contains(Key.Escape));
        StepTouches();
        foreach (var e in Events)
            if (!e.IsTouch)
                StepMouse(e);
    }

    private void StepKeys()
    {
        PressedKeys.Clear();
        foreach (var (key, down) in _nextKeys)
        {
            // Repeats of a held key don't count as presses. A key that goes down and up within one
            // frame ends in PressedKeys but not in HeldKeys.
            if (!down)
                HeldKeys.Remove(key);
            else if (HeldKeys.Add(key))
                PressedKeys.Add(key);
        }
        _nextKeys.Clear();
    }

    private void StepMouse(PointerEvent e)
    {
        MousePosition = e.Position;
        if (e.Phase == PointerPhase.Down)
            HeldButtons.Add(e.Button);
        else if (e.Phase != PointerPhase.Moved)
            HeldButtons.Remove(e.Button);
    }

    private void StepTouches()
    {
        // Relies on Ended and Cancelled being the last values of TouchPhase.
        Touches.RemoveAll(static t => t.Phase >= TouchPhase.Ended);
        // No touch is Began after this, so the late ends below take effect and are not put off
        // again.
        for (var i = 0; i < Touches.Count; i++)
            Touches[i] = Touches[i] with { Phase = TouchPhase.Stationary, Delta = Vector2.Zero };

        // A tap shorter than a frame is seen to begin in one frame and to end in the next.
        foreach (var e in _lateEnds)
            StepTouch(e);
        _lateEnds.Clear();
        foreach (var e in Events)
            if (e.IsTouch)
                StepTouch(e);
    }

    private void StepTouch(PointerEvent e)
    {
        if (e.Phase == PointerPhase.Down)
        {
            Touches.Add(new(e.Finger, e.Position, Vector2.Zero, TouchPhase.Began));
            return;
        }

        // A finger that tapped twice in one frame stands in the list twice. The first tap ends first, and the second one moves.
        bool IsMeant(Touch t) => t.Finger == e.Finger && t.Phase < TouchPhase.Ended;
        // Feed passes on moves and ends of a touch only while its press is held, so there is a
        // touch to find here.
        var at = e.Phase == PointerPhase.Moved ? Touches.FindLastIndex(IsMeant) : Touches.FindIndex(IsMeant);
        var touch = Touches[at];
        if (e.Phase != PointerPhase.Moved && touch.Phase == TouchPhase.Began)
        {
            _lateEnds.Add(e);
            return;
        }
        // Delta sums up all moves of the frame: from 10 to 14 and back to 11 gives 4, then 4 + 11
        // - 14 = 1.
        Touches[at] = touch with
        {
            Position = e.Position,
            Delta = touch.Delta + e.Position - touch.Position,
            Phase = e.Phase switch
            {
                PointerPhase.Up => TouchPhase.Ended,
                PointerPhase.Cancelled => TouchPhase.Cancelled,
                _ => touch.Phase == TouchPhase.Began ? TouchPhase.Began : TouchPhase.Moved,
            },
        };
    }

    /// <summary>
    /// The newer event is b. A move belongs to a press whatever its button, but an end must name
    /// the button that it releases.
    /// </summary>
    private static bool IsSamePress(PointerEvent a, PointerEvent b) =>
        a.IsTouch == b.IsTouch && a.Finger == b.Finger && (a.Button == b.Button || b.Phase == PointerPhase.Moved);
}
