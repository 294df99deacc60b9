using Lumora.Merge;

namespace Lumora.Data;

/// <summary>Decides when a prompt for a rating is due. The screens that can show it ask at a suitable moment.</summary>
public sealed class RateUsDataManager : SingletonCloudSavableDataManager<RateUsDataManager, RateUsData>
{
    public const string ConfirmationKey = "RateUsConfirmationKey";

    private static readonly Dictionary<string, TriggerList> Triggers = [];

    /// <summary>Whether the player has given a rating on this device. The saved record says so for all of the player's devices, and either of them
    /// ends the prompts.</summary>
    public static bool IsRateUsConfirmed
    {
        get => Preferences.GetInt(ConfirmationKey, 0) == 1;
        set => Preferences.SetInt(ConfirmationKey, value ? 1 : 0);
    }

    private static RateUsData Record => Instance.Data;

    public static bool IsShowAvailable() => Record.FiredIds.Count > 0 && Record.FiredIds.Count != Record.DisabledTriggers.Count;
    public static bool IsAllTriggersFired() => Record.FiredIds.Count >= RateUsConfig.TriggersData.Count;

    public static void Init()
    {
        foreach (var triggers in Triggers.Values)
            triggers.Dispose();
        Triggers.Clear();
        foreach (var (id, data) in RateUsConfig.TriggersData)
            if (!Record.FiredIds.Contains(id) && TriggerList.Build($"Rate-us trigger \"{id}\"", data.UnlockType, data.TriggersData) is { } triggers)
                Start(id, triggers);
    }

    /// <summary>Makes a prompt due, once for each id. The id need not be in the settings.</summary>
    public static void RunTrigger(string id)
    {
        if (Record.FiredIds.Contains(id) || Record.DisabledTriggers.Contains(id))
            return;
        Triggers.GetValueOrDefault(id)?.Dispose();
        Record.FiredIds.Add(id);
        Instance.Save();
    }

    /// <summary>Shows the prompt where that is possible, and returns when it has closed. All fired triggers count as used, even if no prompt
    /// shows.</summary>
    public static Task ShowRateUsPopup()
    {
        Record.DisabledTriggers = [.. Record.FiredIds];
        Instance.Save();
        return BasePage.TopPage is MergePage || Record.IsRateUsConfirmed || IsRateUsConfirmed ? Task.CompletedTask : PopupAsyncManager.OpenAndWaitClose<RateUsPopup>();
    }

    public static void OnRateUsConfirmed()
    {
        IsRateUsConfirmed = Record.IsRateUsConfirmed = true;
        Instance.Save();
    }

    private static void Start(string id, TriggerList triggers)
    {
        Triggers[id] = triggers;
        if (triggers.IsMet && HasWaitedItsDay(id))
        {
            // The moment for which the prompt was meant is over, so it does not show any more.
            triggers.Dispose();
            Record.FiredIds.Add(id);
            Record.DisabledTriggers.Add(id);
            Instance.Save();
            return;
        }

        triggers.Subscribe(() =>
        {
            if (triggers.Session is null)
                RunTrigger(id);
            else if (triggers.Session == SessionTriggerType.NextDay)
                WaitForNextDay(id);
        });
    }

    private static void WaitForNextDay(string id)
    {
        Record.NextDayTriggers.Add(new() { Id = id, StartTime = NextDayWait.Now });
        Instance.Save();
    }

    private static bool HasWaitedItsDay(string id)
    {
        if (Record.NextDayTriggers.Find(wait => wait.Id == id) is not { } found)
            return true;
        var isOver = NextDayWait.IsOver(ref found.StartTime);
        if (isOver)
            Record.NextDayTriggers.RemoveAll(wait => wait.Id == id);
        Instance.Save();
        return isOver;
    }
}
