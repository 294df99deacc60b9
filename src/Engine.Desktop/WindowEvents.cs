/*
 * Translates SDL events into calls on Input, the application state and the window. Poll drains the
 * queue and Wait takes at most one event; both hand over to Handle, which sorts by type and
 * ignores the types it does not list. Mouse and finger positions pass through ToScreen, which
 * scales them by the window's density. Finger numbers live in _fingers from the first event of a
 * touch until it ends.
 */
using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Passes on to the game what happened to the window since the last frame, in order.</summary>
internal sealed unsafe class WindowEvents(Window window, ApplicationState application)
{
    /// <summary>
    /// Gives SDL's finger ids small numbers from 0. Two fingers that touch at once never share one,
    /// because FeedFinger takes the lowest free number.
    /// </summary>
    private readonly Dictionary<SDL_FingerID, int> _fingers = [];

    public void Poll()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
            Handle(e);
    }

    /// <summary>Waits for an event and passes it on. It returns when the time is over, or as soon as something happens.</summary>
    public void Wait(int milliseconds)
    {
        SDL_Event e;
        if (SDL_WaitEventTimeout(&e, milliseconds))
            Handle(e);
    }

    private void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED or SDL_EventType.SDL_EVENT_TERMINATING:
                Application.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                // The machine may be in another time zone by now.
                TimeZoneInfo.ClearCachedData();
                application.SetFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                // The release of a button or key may go to another window.
                Input.LetGo();
                application.SetFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WILL_ENTER_BACKGROUND:
                application.SetPaused(true);
                break;
            // A minimised window can come back maximised, so that event ends the pause as well.
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED or SDL_EventType.SDL_EVENT_DID_ENTER_FOREGROUND:
                application.SetPaused(false);
                break;
            case SDL_EventType.SDL_EVENT_NOTIFICATION_ACTION_INVOKED:
                // BringBack does not end the pause itself. Restoring a minimised window brings a
                // restored event, which does.
                window.BringBack();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                Painter.Current.Gpu!.DrawAgain();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_SAFE_AREA_CHANGED:
                // The size changes at once, because the positions that follow are meant for the new one.
                window.UpdateScreen();
                break;

            case SDL_EventType.SDL_EVENT_MOUSE_ADDED or SDL_EventType.SDL_EVENT_MOUSE_REMOVED:
                // SDL is asked again because another mouse may remain after one is removed.
                Input.FeedMousePresent(SDL_HasMouse());
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                Input.FeedMouseLeft();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                // A move has no button. The 0 stays 0, because FeedMouse keeps button - 1 from
                // falling below it.
                FeedMouse(PointerPhase.Moved, 0, e.motion.x, e.motion.y);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
                FeedMouse(PointerPhase.Down, e.button.button, e.button.x, e.button.y);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                FeedMouse(PointerPhase.Up, e.button.button, e.button.x, e.button.y);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                // With a flipped wheel SDL reports reversed amounts, and the sign undoes that: a y
                // of -1 reaches the game as 1.
                var sign = e.wheel.direction == SDL_MouseWheelDirection.SDL_MOUSEWHEEL_FLIPPED ? -1 : 1;
                Input.FeedWheel(sign * new Vector2(e.wheel.x, e.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                FeedFinger(PointerPhase.Down, e.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                FeedFinger(PointerPhase.Moved, e.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                FeedFinger(PointerPhase.Up, e.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                FeedFinger(PointerPhase.Cancelled, e.tfinger);
                break;

            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                FeedKey(e.key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Input.FeedComposition("");
                Input.FeedText(e.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                Input.FeedComposition(e.edit.GetText() ?? "");
                break;
        }
    }

    // The system counts the left, middle and right button from 1, the game the left, right and middle one from 0.
    private void FeedMouse(PointerPhase phase, int button, float x, float y) =>
        Input.Feed(new(phase, 0, button switch { 2 => 2, 3 => 1, _ => Math.Max(0, button - 1) }, ToScreen(x, y), false));

    private void FeedFinger(PointerPhase phase, in SDL_TouchFingerEvent e)
    {
        int width, height;
        SDL_GetWindowSize(window.Handle, &width, &height);
        // finger is 0 when the id is new, and the loop counts up to the lowest free number. With 0
        // and 1 down, lifting 0 makes the next touch 0 again.
        if (!_fingers.TryGetValue(e.fingerID, out var finger))
        {
            while (_fingers.ContainsValue(finger))
                finger++;
            _fingers.Add(e.fingerID, finger);
        }
        // SDL gives finger positions as parts of the window from 0 to 1, so 0.5 in a width of 400
        // is 200 points.
        Input.Feed(new(phase, finger, 0, ToScreen(e.x * width, e.y * height), true));
        // This leans on the order of PointerPhase: Up and what follows it free the number, but
        // only after the event was fed with it.
        if (phase >= PointerPhase.Up)
            _fingers.Remove(e.fingerID);
    }

    /// <summary>
    /// Events count in points and the frame buffer in pixels: at a density of 2, (100, 50) becomes
    /// (200, 100) before FromFrame.
    /// </summary>
    private Vector2 ToScreen(float x, float y) => Screen.FromFrame(new Vector2(x, y) * window.Density);

    /// <summary>
    /// V with Ctrl or the GUI key pastes only while there is a current on-screen keyboard, and then
    /// the press is not fed as a key. Its release still is, since the condition asks for e.down.
    /// Keys that KeyOf does not know are dropped.
    /// </summary>
    private static void FeedKey(in SDL_KeyboardEvent e)
    {
        // A name or a code can be pasted where the player can type.
        if (e.down && e.key == SDL_Keycode.SDLK_V && (e.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0 && OnScreenKeyboard.Current is not null)
            Input.FeedText((SDL_GetClipboardText() ?? "").ReplaceLineEndings(" "));
        else if (KeyOf(e.key) is not Key.None and var key)
            Input.Feed(key, e.down);
    }

    /// <summary>
    /// The three ranges are mapped by distance, so Key must keep its letters, digits and function
    /// keys in unbroken order: SDLK_C lies 2 after SDLK_A and gives Key.A + 2.
    /// </summary>
    private static Key KeyOf(SDL_Keycode code) => code switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(code - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_0 and <= SDL_Keycode.SDLK_9 => Key.D0 + (int)(code - SDL_Keycode.SDLK_0),
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_SPACE => Key.Space,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        _ => Key.None,
    };
}
