namespace Engine;

/// <summary>The state of the program and its window, as the system reports it to the game.</summary>
public static class Application
{
    private static ApplicationState State => Game.Current.Application;

    public static bool HasFocus => State.Focus;
    /// <summary>Whether the window is minimised or the program suspended. Losing the focus is no pause.</summary>
    public static bool IsPaused => State.Paused;
    /// <summary>
    /// The time in UTC at which the window was minimised. Null while it is on the screen. It stays the same when the machine sleeps and wakes
    /// meanwhile.
    /// </summary>
    public static DateTime? MinimisedAt => State.MinimisedAt;

    public static string Name => Version?.Name ?? "";
    public static string VersionText => Version?.Version?.ToString(3) ?? "0.0.0";

    public static event Action<bool> FocusChanged
    {
        add => State.FocusChanged += value;
        remove => State.FocusChanged -= value;
    }

    public static event Action<bool> PauseChanged
    {
        add => State.PauseChanged += value;
        remove => State.PauseChanged -= value;
    }

    /// <summary>Raised once when the program closes, after a last pause and before any flow ends.</summary>
    public static event Action Quitting
    {
        add => State.Quitting += value;
        remove => State.Quitting -= value;
    }

    /// <summary>Asks the host to close the program after this frame.</summary>
    public static void Quit() => State.QuitAsked = true;
    public static bool IsQuitAsked => State.QuitAsked;

    private static System.Reflection.AssemblyName? Version => System.Reflection.Assembly.GetEntryAssembly()?.GetName();
}

internal sealed class ApplicationState
{
    private static readonly TimeSpan LongestFrame = TimeSpan.FromSeconds(10);
    /// <summary>
    /// The time for which a minimised game runs after the machine has slept, so that countdowns notice it. They look at the clock once a second.
    /// </summary>
    private static readonly TimeSpan LookAround = TimeSpan.FromSeconds(2);

    public Action<bool>? FocusChanged, PauseChanged;
    public Action? Quitting;
    public bool Focus = true, Paused, QuitAsked;

    private DateTime? _lastFrame, _pausedAgainAt;

    public DateTime? MinimisedAt { get; private set; }

    public void SetFocus(bool focus)
    {
        if (Focus == focus)
            return;
        Focus = focus;
        FocusChanged.Raise(focus);
    }

    /// <summary>Called by the host when the window is minimised or comes back.</summary>
    public void SetPaused(bool paused)
    {
        MinimisedAt = paused ? MinimisedAt ?? Clock.UtcNow : null;
        PassOn(paused);
    }

    /// <summary>
    /// Called with the time of each frame. Nothing reports that the machine has slept, so a long gap between two frames is passed on as the pause
    /// that it was. A minimised game then runs for a moment, because what it knows of the time is old, before it is paused again.
    /// </summary>
    public void BeginFrameAt(DateTime utc)
    {
        var gap = utc - (_lastFrame ?? utc);
        _lastFrame = utc;
        if (gap.Duration() > LongestFrame)
        {
            PassOn(true);
            PassOn(false);
            _pausedAgainAt = MinimisedAt is null ? null : utc + LookAround;
        }
        else if (_pausedAgainAt <= utc)
            PassOn(true);
    }

    public void Quit()
    {
        SetPaused(true);
        Quitting.Raise();
    }

    private void PassOn(bool paused)
    {
        _pausedAgainAt = null;
        if (Paused == paused)
            return;
        Paused = paused;
        PauseChanged.Raise(paused);
    }
}
