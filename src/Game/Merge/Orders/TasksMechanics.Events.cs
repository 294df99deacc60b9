/*
 * Brings the pass, the second field's entry, the switch between the fields, the merge challenge
 * and the currency farming event onto the order strip, and decides what the end of an event does
 * to them. The Init methods check whether an entry is wanted now, take it from a pool and place it
 * by rank through InsertEntry. Entries with a look to load go through TakeForLoading and TryLoad
 * first, and can be called off meanwhile. Handlers last as long as the page through AtClose, or as
 * long as one use of an entry through its Alive token.
 */
using Lumora.Events;
using Lumora.Meta;
using Lumora.Tutorials;

namespace Lumora.Merge;

// The pass, and the events that have an entry to themselves.
public sealed partial class TasksMechanics
{
    private BattlePassListElement? _battlePassListElement;
    private BattlePassMergeNotifiersPanel? _battlePassNotifier;
    private SwitchFieldTaskElement? _switchFieldTaskElement;

    public MergeChallengeTaskElement? MergeChallengeTaskElement { get; private set; }
    /// <summary>Also while it loads.</summary>
    public CurrencyFarmingEventTaskElement? CurrencyFarmingEventTaskElement { get; private set; }
    /// <summary>The second field's entry is in the strip.</summary>
    public bool IsAdditionalGridElementInited { get; private set; }

    /// <summary>An ended challenge stays for a reward that is still to be taken.</summary>
    private static bool IsMergeChallengeWanted =>
        (MergeChallengeDataManager.IsEventRunning && !MergeChallengeDataManager.IsAllCheckPointsCollected)
        || (MergeChallengeDataManager.IsEventCompleted && MergeChallengeDataManager.IsUncollectedCheckpointExists());

    /// <summary>Where the pass's points fly to, while it has its entry.</summary>
    public BattlePassPointBar? GetBattlePassBar() => _battlePassListElement?.CurrencyBar;

    private async Task InitBattlePass()
    {
        if (!(BattlePassDataManager.IsFeatureAvailable || BattlePassDataManager.IsTicketPurchased)
            || !BattlePassDataManager.InProgress || !TutorialController.IsStepCompleted(TutorialId.BattlePass))
            return;
        var entry = _battlePassListElement = MergePool.Get<BattlePassListElement>(BattlePassListElement.PoolKey)!;
        // Taken before the wait, so that the check after it still asks about this use of the
        // pooled entry and not about a later one.
        var inUse = entry.Alive;
        BattlePassDataManager.Finished += OnBattlePassFinished;
        inUse.Register(() => BattlePassDataManager.Finished -= OnBattlePassFinished);
        entry.Init();
        InsertEntry(entry);

        var panel = await AddressableRecycler.Get<BattlePassMergeNotifiersPanel>(BattlePassMergeNotifiersPanel.Key);
        // The pass may finish while the panel loads. OnBattlePassFinished then finds no panel in
        // the field to release, so the one that arrives late has to be released here.
        if (panel == null || inUse.IsCancellationRequested)
        {
            AddressableRecycler.Release(panel);
            return;
        }
        (_battlePassNotifier = panel).Init(Game.Transform);
        BattlePassDataManager.TaskDataUpdated += panel.Show;
        inUse.Register(() => BattlePassDataManager.TaskDataUpdated -= panel.Show);
    }

    private void OnBattlePassFinished()
    {
        var entry = _battlePassListElement;
        _battlePassListElement = null;
        RemoveEntry(entry);
        ReleaseBattlePassNotifier();
    }

    private void ReleaseBattlePassNotifier()
    {
        AddressableRecycler.Release(_battlePassNotifier);
        _battlePassNotifier = null;
    }

    private async Task InitAdditionalGridEventAndSwitch()
    {
        var isEventField = BasePage.TopPage is EventMergePage;
        // The loading is started here but not awaited, so on the main field the switch appears
        // without waiting for it.
        var eventEntry = MergeSettings.IsAdditionalFieldEnabled ? InitAdditionalGridEvent() : Task.CompletedTask;
        if (isEventField)
        {
            // The way back comes also when the entry does not.
            var opening = Game.WhileOpen;
            // WhenAny ends when the entry's task does, but does not throw its exception. A failed
            // load therefore still lets the switch be added, and the last await of this method
            // then passes the failure on.
            await Task.WhenAny(eventEntry);
            opening.ThrowIfCancellationRequested();
        }
        InitSwitchFieldButton(isEventField);
        await eventEntry;
    }

    // Once it is there it stays until the page closes, also beyond the event's end.
    private async Task InitAdditionalGridEvent()
    {
        if (!AdditionalGridEventDataManager.IsEventRunning)
            return;
        var entry = TakeForLoading<AdditionalGridEventTaskElement>(AdditionalGridEventTaskElement.PoolKey + Game.GameId);
        // CallOff matters during the loading: an event that ends then removes the unfinished
        // entry. Once the entry has loaded the handler is taken off, which is what lets the entry
        // outlive the event.
        AdditionalGridEventDataManager.EventFinished += CallOff;
        entry.Alive.Register(() => AdditionalGridEventDataManager.EventFinished -= CallOff);
        if (!await TryLoad(entry))
            return;
        AdditionalGridEventDataManager.EventFinished -= CallOff;
        InsertEntry(entry);
        IsAdditionalGridElementInited = true;

        void CallOff(bool _) => RemoveEntry(entry);
    }

    private void InitSwitchFieldButton(bool isEventField)
    {
        // On the event's field the switch is the way back, so it comes even after the event has
        // ended and does not follow its end. On the other field it comes only while the event
        // runs, and goes when it finishes.
        if (!isEventField && !AdditionalGridEventDataManager.IsEventRunning)
            return;
        var entry = _switchFieldTaskElement = MergePool.Get<SwitchFieldTaskElement>(SwitchFieldTaskElement.PoolKey)!;
        entry.Init(isEventField);
        InsertEntry(entry);
        if (isEventField)
            return;
        AdditionalGridEventDataManager.EventFinished += OnEventFinished;
        entry.Alive.Register(() => AdditionalGridEventDataManager.EventFinished -= OnEventFinished);

        void OnEventFinished(bool _)
        {
            RemoveEntry(_switchFieldTaskElement);
            _switchFieldTaskElement = null;
        }
    }

    /// <summary>
    /// EventStarted adds the entry; the end of the event and completed checkpoints may remove it.
    /// For example, an event that ends with one checkpoint uncollected keeps its entry. Once none
    /// is left, IsMergeChallengeWanted is false and the next CheckPointCompleted removes it.
    /// </summary>
    private void InitMergeChallenge()
    {
        MergeChallengeDataManager.EventStarted += CreateMergeChallengeTaskElement;
        MergeChallengeDataManager.EventFinished += OnEventFinished;
        MergeChallengeDataManager.CheckPointCompleted += OnCheckPointCompleted;
        AtClose(() =>
        {
            MergeChallengeDataManager.EventStarted -= CreateMergeChallengeTaskElement;
            MergeChallengeDataManager.EventFinished -= OnEventFinished;
            MergeChallengeDataManager.CheckPointCompleted -= OnCheckPointCompleted;
        });
        if (MergeChallengeDataManager.IsUnlocked && IsMergeChallengeWanted)
            CreateMergeChallengeTaskElement();

        void OnEventFinished()
        {
            if (!MergeChallengeDataManager.IsUncollectedCheckpointExists())
                RemoveMergeChallengeTaskSlot();
        }

        void OnCheckPointCompleted()
        {
            if (!IsMergeChallengeWanted)
                RemoveMergeChallengeTaskSlot();
        }
    }

    private void CreateMergeChallengeTaskElement()
    {
        // An entry that is already there is kept, so a repeated start adds no second one. Until
        // the start screen has been shown, none is created.
        if (MergeChallengeTaskElement != null || !MergeChallengeDataManager.IsStartScreenShown)
            return;
        MergeChallengeTaskElement = MergePool.Get<MergeChallengeTaskElement>(MergeChallengeTaskElement.PoolKey)!;
        MergeChallengeTaskElement.Init();
        InsertEntry(MergeChallengeTaskElement);
    }

    private void RemoveMergeChallengeTaskSlot()
    {
        RemoveEntry(MergeChallengeTaskElement);
        MergeChallengeTaskElement = null;
    }

    private async Task InitCurrencyFarmingEvent()
    {
        if (!CurrencyFarmingEventDataManager.IsStartScreenSeen || CurrencyFarmingEventDataManager.IsEventFinished)
            return;
        var entry = CurrencyFarmingEventTaskElement = TakeForLoading<CurrencyFarmingEventTaskElement>(CurrencyFarmingEventTaskElement.PoolKey);
        CurrencyFarmingEventDataManager.EventFinished += OnEventFinished;
        CurrencyFarmingEventDataManager.CheckPointCompleted += OnCheckPointCompleted;
        entry.Alive.Register(Unsubscribe);
        if (!await TryLoad(entry))
        {
            CurrencyFarmingEventTaskElement = null;
            return;
        }
        InsertEntry(entry);
        await entry.DoShow(withAnimation: true);

        void OnCheckPointCompleted()
        {
            if (CurrencyFarmingEventDataManager.IsEventFinished)
                OnEventFinished();
        }

        void OnEventFinished()
        {
            // Unsubscribing first makes the removal start once, even if the last checkpoint and
            // the end of the event both report it.
            Unsubscribe();
            RemoveCurrencyFarmingEventTaskSlot(entry).Forget();
        }

        void Unsubscribe()
        {
            CurrencyFarmingEventDataManager.EventFinished -= OnEventFinished;
            CurrencyFarmingEventDataManager.CheckPointCompleted -= OnCheckPointCompleted;
        }
    }

    /// <summary>
    /// Waits for a running reward collection, hides the entry, and then clears the property and
    /// removes it. An entry that is still loading is not on the strip yet, so it skips the hiding.
    /// When the page closes meanwhile, the token ends the method before it touches the property or
    /// the strip.
    /// </summary>
    private async Task RemoveCurrencyFarmingEventTaskSlot(CurrencyFarmingEventTaskElement entry)
    {
        var opening = Game.WhileOpen;
        if (entry.IsRewardCollectingInProgress)
            await Wait.Until(() => !entry.IsRewardCollectingInProgress, opening);
        if (!_loadingEntries.Contains(entry))
            await entry.DoHide(withAnimation: true);
        opening.ThrowIfCancellationRequested();
        CurrencyFarmingEventTaskElement = null;
        RemoveEntry(entry);
    }
}
