using Lumora.Merge;

namespace Lumora.Data;

// Watches the entries, runs them, and takes them back for a new version.
public sealed partial class TriggerActionsDataManager
{
    private static readonly string[] WordsOfSlotChanges = ["Enable", "Disable", "Set", "Destroy"];
    private static readonly Dictionary<string, TriggerList> Triggers = [];

    private static bool _isMigrationDue;

    /// <summary>Runs the entries of <see cref="TaskSlotsTriggersConfig"/> whose conditions are met, and watches the conditions of the others. It is
    /// called at the start and after every new configuration.</summary>
    public static void Init()
    {
        foreach (var triggers in Triggers.Values)
            triggers.Dispose();
        Triggers.Clear();

        var isMigrating = _isMigrationDue;
        _isMigrationDue = false;
        // During a migration slots are removed and created again, which must reach the disk as one change.
        if (isMigrating)
            DataFolder.WriteTogether();
        var orders = isMigrating ? MainOrders.GetSlots().DistinctBy(static slot => slot.Id).ToDictionary(static slot => slot.Id, static slot => slot.TaskData) : [];
        var isAnyTakenBack = isMigrating && TakeBackEntries();
        MakeUpForLostFiles();
        foreach (var (id, entry) in TaskSlotsTriggersConfig.TriggerActions)
            if (!HasRun(id, entry))
                Start(id, entry);
        if (!isMigrating)
            return;
        MainOrders.KeepOrders(orders);
        MainOrders.Migrate(isAnyTakenBack);
    }

    /// <summary>Notes that the configuration has a new version. The next <see cref="Init"/> does the work, because conditions cannot be checked
    /// before.</summary>
    public static void Migrate() => _isMigrationDue = true;

    private static TaskGenerationSystemDataManager MainOrders => GameService.MainGameContainer.TaskGenerationSystem.DataManager;

    private static string NameOf(string id) => $"Trigger action \"{id}\"";
    private static bool HasRun(string id, TriggerActionsData entry) => entry.Mode == TriggerMode.OneTime && Record.FiredIds.Contains(id);

    private static void Start(string id, TriggerActionsData entry)
    {
        if (GetActions(id, entry) is not { } actions || TriggerList.Build(NameOf(id), entry.UnlockType, entry.TriggerDatas) is not { } triggers)
            return;
        Triggers[id] = triggers;
        if (triggers.IsMet && HasWaitedItsDay(id))
        {
            RunTrigger(id, entry, actions, isLastTime: true);
            return;
        }

        Watch(id, entry, actions, triggers);
    }

    private static void Watch(string id, TriggerActionsData entry, List<Action> actions, TriggerList triggers) => triggers.Subscribe(() =>
    {
        if (triggers.Session is null)
        {
            RunTrigger(id, entry, actions, isLastTime: entry.Mode == TriggerMode.OneTime);
            if (entry.Mode == TriggerMode.Persistent)
                WatchAgain(id, entry, actions);
        }
        else if (triggers.Session == SessionTriggerType.NextDay)
            WaitForNextDay(id);
    });

    /// <summary>Watches an entry's conditions anew after it has run. Each condition reports only once, but may come true again while the game
    /// runs.</summary>
    private static void WatchAgain(string id, TriggerActionsData entry, List<Action> actions)
    {
        Triggers[id].Dispose();
        if (TriggerList.Build(NameOf(id), entry.UnlockType, entry.TriggerDatas) is { } triggers)
            Watch(id, entry, actions, Triggers[id] = triggers);
    }

    /// <summary>Returns all actions of an entry, or null if one of them is faulty, because running only some could leave an order slot empty for
    /// good.</summary>
    private static List<Action>? GetActions(string id, TriggerActionsData entry)
    {
        try
        {
            return entry.ActionData.ConvertAll(action => entry.Mode == TriggerMode.OneTime ? GetActionOnce(action) : GetAction(action));
        }
        catch (Exception e)
        {
            Log.Exception(e, NameOf(id));
            return null;
        }
    }

    /// <param name="isLastTime">Whether the entry does not run again before the next <see cref="Init"/>.</param>
    private static void RunTrigger(string id, TriggerActionsData entry, List<Action> actions, bool isLastTime)
    {
        if (HasRun(id, entry) || Record.DisabledTriggers.Contains(id))
            return;
        if (isLastTime)
            Triggers[id].Dispose();
        // The files are written together. Otherwise an entry could run half of its actions twice if the game is killed now.
        DataFolder.WriteBehind();
        // The entry is noted before its actions run, so that it stands before entries that these cause to run. In the flow without a board it is not
        // noted, because the first orders must still come if the flow changes.
        var isNoted = entry.Mode == TriggerMode.OneTime && !ConstantsConfig.IsMergelessFlow;
        if (isNoted)
            Record.FiredIds.Add(id);

        var shown = GameService.CurrentGameContainer.TaskGenerationSystem.DataManager;
        shown.RefreshOnceAfter(() =>
        {
            actions.ForEach(action => RunAction(id, action));
            if (BasePage.TopPage is MergePage && entry.ActionData.Exists(static action => WordsOfSlotChanges.Any(action.ActionName.Contains)))
                shown.RequestRefresh();
        });
        if (isNoted)
            Instance.Save();
    }

    private static void RunAction(string id, Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Log.Exception(e, NameOf(id));
        }
    }

    private static void WaitForNextDay(string id)
    {
        if (Record.NextDayActions.Exists(wait => wait.Id == id))
            return;
        Record.NextDayActions.Add(new() { Id = id, StartTime = NextDayWait.Now });
        Instance.Save();
    }

    /// <summary>Whether the entry need not wait for the next day, or has done so. A wait that is over is removed from the record.</summary>
    private static bool HasWaitedItsDay(string id)
    {
        if (Record.NextDayActions.Find(wait => wait.Id == id) is not { } found)
            return true;
        var isOver = NextDayWait.IsOver(ref found.StartTime);
        if (isOver)
            Record.NextDayActions.Remove(found);
        Instance.Save();
        return isOver;
    }

    /// <summary>Undoes the first entry whose conditions no longer hold, together with all that ran after it: their order slots are removed, and they
    /// can run again. It returns whether there was one.</summary>
    private static bool TakeBackEntries()
    {
        var cut = Record.FiredIds.FindIndex(static id => !StillHolds(id));
        if (cut >= 0)
        {
            Record.FiredIds.RemoveRange(cut, Record.FiredIds.Count - cut);
            var staying = Record.FiredIds.SelectMany(static id => TaskSlotsTriggersConfig.TriggerActions[id].ActionData)
                .Where(static action => action.ContainerId == GameService.MainContainerId)
                .Select(TriggerActionsFactory.GetCreatedSlotId).ToHashSet();
            foreach (var slot in MainOrders.GetSlots().FindAll(slot => !staying.Contains(slot.Id)))
                MainOrders.RemoveSlot(slot.Id);
        }
        Record.NextDayActions.Clear();
        Instance.Save();
        return cut >= 0;
    }

    // Here every condition must hold, even if the entry asks for only one of them, and an entry that waits for a later session never passes.
    private static bool StillHolds(string id)
    {
        if (!TaskSlotsTriggersConfig.TriggerActions.TryGetValue(id, out var entry))
            return false;
        using var triggers = TriggerList.Build(NameOf(id), FeatureUnlockType.AllTriggers, entry.TriggerDatas, fromMigration: true);
        return triggers is { IsMet: true, Session: null };
    }
}
