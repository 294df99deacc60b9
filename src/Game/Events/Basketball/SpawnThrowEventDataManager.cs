using Lumora.Data;

namespace Lumora.Events;

/// <summary>The saved progress of the basketball event.</summary>
public sealed class SpawnThrowEventDataManager : SingletonCloudSavableDataManager<SpawnThrowEventDataManager, SpawnThrowEventData>
{
    public static event Action? StartPopupClosed;

    public static DateTime StartTime => Record.StartTime;
    public static DateTime EndTime => Record.EndTime;
    public static string CurrentCheckpoint => Record.CurrentCheckpoint;
    public static int CurrentProgress => Record.CurrentProgress;
    public static bool IsStartPopupShown => Record.IsStartPopupShown;
    public static bool EndPopupShown => Record.EndPopupShown;
    public static bool EventFinished => Record.EventFinished;
    public static bool StartedByCalendar => Record.StartedByCalendar;
    /// <summary>The id of the basketball event that is running or was the last to run. Empty before the first run.</summary>
    public static string EventId => Record.EventId;
    /// <summary>The rules of the basketball event that is running or was the last to run. Null when the settings no longer have it.</summary>
    public static SpawnThrowConfig? CurrentConfig => SpawnThrowEventConfig.Configs.GetValueOrDefault(EventId);
    public override string RelativeFilePath { get; } = EncryptionUtilities.GetMD5Hash("BasketballEventDataManager");

    private static SpawnThrowEventData Record => Instance.Data;

    /// <summary>Saves the dates of the event's present run. A new run begins without points, while one that was interrupted keeps them.</summary>
    internal static void StartEvent(EventWindow window, string checkpoint, bool isNew)
    {
        if (isNew)
            Instance.Data = new() { CurrentCheckpoint = checkpoint };
        (Record.StartTime, Record.EndTime, Record.StartedByCalendar, Record.EventId) = (window.Start, window.End, window.ByCalendar, window.EventId);
        Instance.Save();
    }

    public static void AddPoints(int points)
    {
        Record.CurrentProgress += points;
        Record.CurrentCheckpoint = CurrentConfig?.GetReachedCheckpoint(CurrentProgress) ?? CurrentCheckpoint;
        Instance.Save();
    }

    public static string GetLastCompletedCheckpoint() => CurrentConfig?.GetCompletedCheckpoint(CurrentProgress) ?? "";

    public static void OnStartPopupShown()
    {
        Record.IsStartPopupShown = true;
        Instance.Save();
        StartPopupClosed.Raise();
    }

    public static void OnEndPopupShown()
    {
        Record.EndPopupShown = true;
        Instance.Save();
    }

    public static void OnEventFinished()
    {
        Record.EventFinished = true;
        Instance.Save();
    }

    public static void TakeEndBack()
    {
        (Record.EventFinished, Record.EndPopupShown) = (false, false);
        Instance.Save();
    }
}
