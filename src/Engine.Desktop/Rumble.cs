/*
 * Plays a list of timed vibration parts on one gamepad. Start stores the list and begins its first
 * part, and Step, which must be called again and again, moves on once the current part's time is
 * over. IsSupported also opens the pad that the other methods use.
 */
using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Engine.Desktop;

/// <summary>Lets the controller in the player's hands vibrate, because a desktop computer cannot.</summary>
internal sealed unsafe class Rumble : Vibration, IDisposable
{
    private SDL_Gamepad* _pad;
    private IReadOnlyList<VibrationPart> _parts = [];
    /// <summary>
    /// _next is the part after the one that plays, so Step reads the time at _next - 1. A negative
    /// _repeatFrom means no repeat.
    /// </summary>
    private int _next, _repeatFrom;
    private long _partStart;

    public override bool IsSupported => FindPad();

    protected override void Start(IReadOnlyList<VibrationPart> parts, int repeatFrom)
    {
        (_parts, _next, _repeatFrom) = (parts, 0, repeatFrom);
        PlayNext();
    }

    public override void Stop()
    {
        _parts = [];
        if (_pad != null)
            SDL_RumbleGamepad(_pad, 0, 0, 0);
    }

    public void Step()
    {
        if (_parts.Count > 0 && Stopwatch.GetElapsedTime(_partStart).TotalMilliseconds >= _parts[_next - 1].Milliseconds)
            PlayNext();
    }

    public void Dispose()
    {
        if (_pad != null)
            SDL_CloseGamepad(_pad);
    }

    private void PlayNext()
    {
        if (_next == _parts.Count && _repeatFrom >= 0)
            _next = _repeatFrom;
        if (_next >= _parts.Count)
        {
            Stop();
            return;
        }
        var (milliseconds, strength) = _parts[_next++];
        // The factor 257 spreads 0 to 255 over the full 16 bits: 255 * 257 = 65535.
        var force = (ushort)(Math.Clamp(strength, 0, 255) * 257);
        SDL_RumbleGamepad(_pad, force, force, (uint)milliseconds);
        _partStart = Stopwatch.GetTimestamp();
    }

    private bool FindPad()
    {
        if (_pad != null && SDL_GamepadConnected(_pad))
            return true;
        // A pad that was pulled out is closed before another is opened.
        Dispose();
        _pad = null;
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD))
            return false;
        using var pads = SDL_GetGamepads();
        for (var i = 0; i < pads?.Count && _pad == null; i++)
            _pad = SDL_OpenGamepad(pads[i]);
        return _pad != null;
    }
}
