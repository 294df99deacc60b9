using Lumora.Data;

namespace Lumora.Tutorials;

/// <summary>Records which lessons have been completed, and stores their data.</summary>
public sealed class TutorialDataManager : SingletonCloudSavableDataManager<TutorialDataManager, TutorialData>
{
    /// <summary>Raised when a lesson is recorded, right before that is saved. It is raised again if the lesson was recorded already.</summary>
    public static event Action<TutorialId>? Completed;

    private static TutorialData Progress => Instance.Data;

    public static bool IsTutorialStepCompleted(TutorialId id) => Progress.CompletedTutorialSteps.Contains(id);

    public static void CompleteTutorialStep(TutorialId id)
    {
        Progress.CompletedTutorialSteps.Add(id);
        Completed.Raise(id);
        Instance.Save();
    }

    public static void RemoveTutorialStep(TutorialId id)
    {
        Progress.CompletedTutorialSteps.Remove(id);
        Instance.Save();
    }

    public static bool HasKey(string key) => Progress.Keys.Contains(key);

    public static void AddKey(string key)
    {
        Progress.Keys.Add(key);
        Instance.Save();
    }

    public static void RemoveKey(string key)
    {
        Progress.Keys.Remove(key);
        Instance.Save();
    }

    public static bool IsPresetUsed(string id) => Progress.UsedTaskPresets.Contains(id);

    public static void PresetUsed(string id)
    {
        Progress.UsedTaskPresets.Add(id);
        Instance.Save();
    }

    /// <summary>Gives a lesson's step the next number, counted from 1. If it has had one, the result is false and the index is -1.</summary>
    public static bool TryIncrementAnalyticsStepIndex(string key, string step, out int index)
    {
        if (!Progress.AnalyticsSteps.TryGetValue(key, out var runner))
            Progress.AnalyticsSteps[key] = runner = new();
        index = -1;
        if (!runner.AnalyticStepsSent.Add(step))
            return false;
        index = ++Progress.TutorialStepIndex;
        Instance.Save();
        return true;
    }

    /// <summary>The stored data of one lesson. New data are written with the next save.</summary>
    public static TutorialCustomData GetCustomData(string id) =>
        Progress.CustomDatas.TryGetValue(id, out var store) ? store : Progress.CustomDatas[id] = new();

    public static void RemoveCustomData(string id)
    {
        Progress.CustomDatas.Remove(id);
        Instance.Save();
    }

    public static void SaveCustomData() => Instance.Save();
}
