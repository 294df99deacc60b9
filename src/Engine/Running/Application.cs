namespace Engine;

/// <summary>What the window and the system tell the game about its own life.</summary>
public static class Application
{
    private static ApplicationState State => Game.Current.Application;

    public static bool HasFocus => State.Focus;
    /// <summary>Minimised or suspended. Losing the focus is no pause.</summary>
    public static bool IsPaused => State.Paused;
    /// <summary>In UTC, while the window is out of sight. A machine that sleeps and wakes meanwhile changes nothing.</summary>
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

    /// <summary>Comes once, after a last pause and before any flow ends.</summary>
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
    /// <summary>Countdowns look at the clock once a second.</summary>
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

    /// <summary>What the window says.</summary>
    public void SetPaused(bool paused)
    {
        MinimisedAt = paused ? MinimisedAt ?? Clock.UtcNow : null;
        PassOn(paused);
    }

    /// <summary>
    /// A machine that slept tells nobody. The gap in its clock is passed on as the pause that it was. A minimised game looks around for a
    /// moment: what it knew of the time is old, and only then is it away again.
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
