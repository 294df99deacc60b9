namespace Lumora.Events;

/// <summary>The course of the cup's seasons. Nothing in the game begins one yet.</summary>
public static class ChampionsCupEventManager
{
    public static event Action? EventStarted, EventCompleted;

    /// <summary>She takes part in the season.</summary>
    public static bool IsRunning { get; private set; }
    /// <summary>The server is being asked.</summary>
    public static bool IsLoading { get; private set; }
    /// <summary>She came too late for this season.</summary>
    public static bool IsJoiningDenied { get; private set; }
    /// <summary>To the season's end. None before the first one.</summary>
    public static Timer? Timer { get; private set; }

    public static void Begin(TimeSpan duration)
    {
        IsRunning = true;
        (Timer = new()).StartTimer(duration);
        EventStarted.Raise();
    }

    public static void Finish()
    {
        IsRunning = false;
        Timer?.Break();
        EventCompleted.Raise();
    }
}
