using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>
/// Drops the second report of each mouse click. X11 reports a button twice: from the mouse itself, and from the pointer that all mice share. A window
/// manager holds the second report back for a moment, so a short click would arrive as two. Touches and the wheel pass untouched.
/// </summary>
internal static unsafe class EchoedClicks
{
    private const int ExtensionEvent = 35, ButtonDown = 4, ButtonUp = 5, LastButton = 3;

    private static uint? _lastFromMouse;

    [StructLayout(LayoutKind.Explicit)]
    private struct Envelope
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(36)] public int Kind;
        [FieldOffset(48)] public Report* Report;
    }

    [StructLayout(LayoutKind.Explicit)]
    private struct Report
    {
        [FieldOffset(40)] public uint Milliseconds;
        [FieldOffset(48)] public int Device;
        [FieldOffset(52)] public int Source;
        [FieldOffset(56)] public int Button;
    }

    public static void Drop()
    {
        _lastFromMouse = null;
        if (Environment.Is64BitProcess && SDL_GetCurrentVideoDriver() == "x11")
            SDL_SetX11EventHook(&Passes, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Passes(nint _, nint systemEvent)
    {
        var envelope = (Envelope*)systemEvent;
        if (envelope->Type != ExtensionEvent || envelope->Kind is not (ButtonDown or ButtonUp) || envelope->Report == null || envelope->Report->Button > LastButton)
            return true;
        var report = *envelope->Report;
        if (report.Device != report.Source)
            return _lastFromMouse is not { } last || (int)(report.Milliseconds - last) > 0;
        _lastFromMouse = report.Milliseconds;
        return true;
    }
}
