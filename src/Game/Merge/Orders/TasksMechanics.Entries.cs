using Lumora.Data;
using Lumora.Events;

namespace Lumora.Merge;

// What all entries share that stand for another feature: how they come, how they go, and that nothing of them outlives the page.
public sealed partial class TasksMechanics
{
    private static readonly Vector3 OutOfSight = new(1000, 1000, 0);

    /// <summary>Taken from the pool, and not in the strip before their content has come.</summary>
    private readonly HashSet<ListElement> _loadingEntries = [];
    private int _runningFlows;

    /// <summary>The invitations beside the strip. None while the page is closed.</summary>
    public MetaMergeNotificationViewsHandler? NotificationViewsHandler { get; private set; }
    public MergeSettings MergeSettings => Game.MergeSettings;

    private void InitEntries()
    {
        if (MergeSettings.IsDailyChallengeEnabled)
            FollowDailyChallenge();
        if (MergeSettings.IsButterflyEventEnabled && MergeCatchEventManager.IsUnlocked)
            InitButterflyEvent();
        (NotificationViewsHandler = new()).OnGridInited(Game);
        InitRewardBlock();
        if (MergeSettings.IsBattlePassEnabled)
            InitBattlePass().Forget();
        InitAdditionalGridEventAndSwitch().Forget();
        if (MergeSettings.IsMergeChallengeEnabled)
            InitMergeChallenge();
        if (MergeSettings.IsCurrencyFarmingEventEnabled)
            InitCurrencyFarmingEvent().Forget();
        if (ConstantsConfig.IsLinearFlow && MergeSettings.IsMissionsEnabled)
            InitMissions();
        if (ConstantsConfig.IsLinearFlow && MergeSettings.IsSpecialOrderEnabled)
            InitSpecialOrder();
        CheckIfTasksUnlockElementRequired(onInit: true);
    }

    // The strip gives back those that are in it.
    private void ForgetEntries()
    {
        NotificationViewsHandler?.OnPageCloseComplete();
        NotificationViewsHandler = null;
        foreach (var entry in _loadingEntries.ToArray())
            RemoveEntry(entry);
        ReleaseBattlePassNotifier();
        (VerticalLayoutTaskListElement, _mergeCatchEventTaskSlot, _battlePassListElement) = (null, null, null);
        (MergeChallengeTaskElement, CurrencyFarmingEventTaskElement, MissionsTaskElement) = (null, null, null);
        (_specialOrderTaskElement, _goAwayElement, _unlockSlotElement, _switchFieldTaskElement) = (null, null, null, null);
        IsAdditionalGridElementInited = false;
    }

    private void AtClose(Action unsubscribe) => Game.WhileOpen.Register(unsubscribe);

    /// <summary>Behind all of its rank and above.</summary>
    private int GetElementIndex(float visibilityLevel) =>
        TaskList.Items.TakeWhile(entry => ((ITaskVisibilityLevel)entry).VisibilityLevel >= visibilityLevel).Count();

    /// <summary>The others make room also while the strip is held still, or it would stand on one of them.</summary>
    private void InsertEntry<T>(T entry) where T : ListElement, ITaskVisibilityLevel
    {
        TaskList.Insert(GetElementIndex(entry.VisibilityLevel), entry, recalculatePositions: !Game.IsGameStarted);
        if (Game.IsGameStarted)
            TaskList.MovePositions(withAnimation: true, swapped: false).Forget();
        RequestUpdate();
    }

    private void RemoveEntry(ListElement? entry)
    {
        if (entry == null)
            return;
        if (_loadingEntries.Remove(entry))
            MergePool.Release(entry);
        else
            TaskList.Remove(entry, move: true);
    }

    /// <summary>Ends as cancelled when the page closes first.</summary>
    private async Task DismissCard(BaseTaskListElement card)
    {
        await card.Hide(() => TaskList.CloseGap(card)).Completed(Game.WhileOpen);
        TaskList.Remove(card, move: false);
    }

    private T TakeForLoading<T>(string key) where T : EventTaskElement
    {
        var entry = MergePool.Get<T>(key, OutOfSight)!;
        _loadingEntries.Add(entry);
        return entry;
    }

    /// <summary>False when its content cannot be had; it is back in the pool then. Ends as cancelled when it was removed meanwhile.</summary>
    private async Task<bool> TryLoad(EventTaskElement entry)
    {
        var inUse = entry.Alive;
        try
        {
            await entry.Init();
            return _loadingEntries.Remove(entry);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            inUse.ThrowIfCancellationRequested();
            Log.Error($"[Orders] {entry.GetType().Name} stays away, its content did not load: {e.Message}");
            RemoveEntry(entry);
            return false;
        }
    }

    /// <summary>Neither the strip nor the player moves until the flow has ended, in whatever way.</summary>
    private async Task HoldStill(Func<CancellationToken, Task> flow)
    {
        using var input = new BlockerScope(LayerHelper.MessageBox, true);
        _runningFlows++;
        try
        {
            await flow(Game.WhileOpen);
        }
        finally
        {
            _runningFlows--;
            RequestUpdate();
        }
    }
}
