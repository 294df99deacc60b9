using Lumora.Data;

namespace Lumora.Tutorials;

/// <summary>Which lessons are done, and what they have noted.</summary>
public sealed class TutorialDataManager : SingletonCloudSavableDataManager<TutorialDataManager, TutorialData>
{
    /// <summary>Before the save, and also for a lesson that was complete already.</summary>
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

    /// <summary>Gives a lesson's step the next number, counted from 1. False, and -1, when it has had one.</summary>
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

    /// <summary>A new store reaches the file with the next save.</summary>
    public static TutorialCustomData GetCustomData(string id) =>
        Progress.CustomDatas.TryGetValue(id, out var store) ? store : Progress.CustomDatas[id] = new();

    public static void RemoveCustomData(string id)
    {
        Progress.CustomDatas.Remove(id);
        Instance.Save();
    }

    public static void SaveCustomData() => Instance.Save();
}
