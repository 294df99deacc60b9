/*
 * Puts the daily challenge and the butterfly event into one shared column on the order strip, and
 * takes them out again as their managers' events demand. FollowDailyChallenge and
 * InitButterflyEvent subscribe, look once at the present state, and leave the unsubscribing to
 * AtClose. Both kinds of slot enter through GetColumn, which creates the column on first need, and
 * leave through RemoveFromColumn, which drops it with its last slot. The animated departures run
 * inside HoldStill, which blocks input and keeps the strip unchanged.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Meta;
using Lumora.Tutorials;

namespace Lumora.Merge;

// The daily challenge and the butterflies share one column, which is in the strip for as long as either is.
public sealed partial class TasksMechanics
{
    private static readonly Vector3 ChallengeLinePlace = new(0, 4.77f, -20);

    /// <summary>Also while it loads.</summary>
    private MergeCatchEventTaskSlot? _mergeCatchEventTaskSlot;
    /// <summary>
    /// True from the moment the reward is collected until the slot's exit has ended or been broken
    /// off. Meanwhile OnResetTimerElapsed must not refill the slot.
    /// </summary>
    private bool _isChallengeLeaving;

    public VerticalLayoutTaskListElement? VerticalLayoutTaskListElement { get; private set; }
    public DailyChallengeTaskSlot? DailyChallengeTaskSlot => VerticalLayoutTaskListElement?.GetElement<DailyChallengeTaskSlot>();
    public MergeCatchEventTaskSlot? MergeCatchEventTaskSlot => VerticalLayoutTaskListElement?.GetElement<MergeCatchEventTaskSlot>();

    /// <summary>
    /// Call this only when a slot is in the column or follows at once. An empty column would stay
    /// in the strip, because RemoveFromColumn checks for emptiness only after it has taken a slot
    /// out.
    /// </summary>
    private VerticalLayoutTaskListElement GetColumn()
    {
        if (VerticalLayoutTaskListElement == null)
            InsertEntry(VerticalLayoutTaskListElement = MergePool.Get<VerticalLayoutTaskListElement>(VerticalLayoutTaskListElement.PoolKey)!);
        return VerticalLayoutTaskListElement;
    }

    private void RemoveFromColumn(ListElement slot)
    {
        if (VerticalLayoutTaskListElement is not { } column || !column.Elements.Contains(slot))
            return;
        column.Remove(slot, release: true);
        if (column.Elements.Count > 0)
            return;
        // With both slots in, the first removal leaves a count of 1 and the column stays; the
        // second leaves 0 and it goes. The property is cleared first, so GetColumn cannot hand out
        // the column that is being removed.
        VerticalLayoutTaskListElement = null;
        RemoveEntry(column);
    }

    private void FollowDailyChallenge()
    {
        FeaturesUnlockDataManager.FeatureUnlocked += OnFeatureUnlocked;
        DailyChallengeDataManager.ResetTimerElapsed += OnResetTimerElapsed;
        DailyChallengeDataManager.ResetTimerTick += OnResetTimerTick;
        DailyChallengeDataManager.TaskCollected += OnChallengeTaskCollected;
        DailyChallengeDataManager.ChallengeCollected += OnChallengeCollected;
        AtClose(() =>
        {
            FeaturesUnlockDataManager.FeatureUnlocked -= OnFeatureUnlocked;
            DailyChallengeDataManager.ResetTimerElapsed -= OnResetTimerElapsed;
            DailyChallengeDataManager.ResetTimerTick -= OnResetTimerTick;
            DailyChallengeDataManager.TaskCollected -= OnChallengeTaskCollected;
            DailyChallengeDataManager.ChallengeCollected -= OnChallengeCollected;
        });
        InitDailyChallenge(onInit: true);

        void OnFeatureUnlocked(string _) => InitDailyChallenge(onInit: false);
        void OnResetTimerTick(TimeSpan timeLeft) => DailyChallengeTaskSlot?.OnTick(timeLeft);
    }

    private void InitDailyChallenge(bool onInit)
    {
        // Several events lead here, and this check keeps a second slot from being added. A slot
        // that is still leaving counts as present until RemoveFromColumn has run.
        if (DailyChallengeTaskSlot != null || !DailyChallengeTaskSlot.IsAvailable)
            return;
        var slot = MergePool.Get<DailyChallengeTaskSlot>(DailyChallengeTaskSlot.PoolKey)!;
        slot.Init().Forget();
        slot.CompleteButtonClicked += OnCompleteButtonClicked;
        // The slot comes from a pool, so the handler has to end with this use of it. Otherwise a
        // reused slot could call it twice for one click.
        slot.Alive.Register(() => slot.CompleteButtonClicked -= OnCompleteButtonClicked);
        // Index 0 puts the challenge before the butterflies, which are added at the end, whichever
        // of them came first.
        GetColumn().Insert(slot, 0);
        slot.Show(withAnimation: !onInit, callback: null);
    }

    /// <summary>
    /// The reset finds one of three states: no slot, so one is added; a slot at rest, which is
    /// initialised again in place; or a slot that is leaving. Then nothing happens here, because
    /// CollectChallengeReward asks for the next one when it is done.
    /// </summary>
    private void OnResetTimerElapsed()
    {
        if (DailyChallengeTaskSlot is not { } slot)
        {
            InitDailyChallenge(onInit: false);
        }
        else if (!_isChallengeLeaving)
        {
            slot.Init().Forget();
            slot.Show(withAnimation: false, callback: null);
        }
    }

    private void OnChallengeTaskCollected(string id)
    {
        DailyChallengeTaskSlot?.OnTaskCollected();
        // Behind a popup it has been paid without a flight.
        if (DailyChallengeManager.SlotOnShow == null)
            return;
        HoldStill(async opening =>
        {
            var line = Recycler.Get<DailyChallengeTaskView>()!;
            try
            {
                line.Object.SetLayer(LayerHelper.Page, withChildren: true);
                line.Position = ChallengeLinePlace;
                await line.Init(id, animated: true).WaitAsync(opening);
            }
            finally
            {
                if (line != null)
                    line.Object.SetLayer(LayerHelper.Popup, withChildren: true);
                Recycler.Release(line);
            }
        }).Forget();
    }

    private void OnChallengeCollected()
    {
        if (DailyChallengeTaskSlot is not { } slot)
            return;
        slot.OnChallengeCollected();
        TaskList.ScrollTo(GetColumn()).Forget();
    }

    private void OnCompleteButtonClicked()
    {
        if (DailyChallengeDataManager.IsCollected && !DailyChallengeDataManager.IsRewardCollected)
            HoldStill(CollectChallengeReward).Forget();
    }

    private async Task CollectChallengeReward(CancellationToken opening)
    {
        var slot = DailyChallengeTaskSlot!;
        // Paid and noted in one write, before the flight: a game that is killed during it must not pay again.
        DataFolder.WriteTogether();
        var flight = DailyChallengeManager.PlayRewardCollecting(DailyChallengeDataManager.CurrentChallenge!.Reward, slot.RewardPosition);
        DailyChallengeDataManager.CollectChallengeReward();
        _isChallengeLeaving = true;
        try
        {
            await Task.WhenAll(slot.Hide().Ended(opening), flight).WaitAsync(opening);
        }
        finally
        {
            _isChallengeLeaving = false;
            // When the page has closed, the column is left alone. Otherwise the slot goes even if
            // the flight failed, and it must go before InitDailyChallenge, which does nothing
            // while a slot is in the column.
            if (!opening.IsCancellationRequested)
            {
                RemoveFromColumn(slot);
                // The next day's may have begun meanwhile.
                InitDailyChallenge(onInit: false);
            }
        }
    }

    private void InitButterflyEvent()
    {
        MergeCatchEventManager.EventStarted += OnEventStarted;
        MergeCatchEventManager.EventCompleted += RemoveButterflyEventTaskSlot;
        TutorialController.Started += OnTutorialStarted;
        AtClose(() =>
        {
            MergeCatchEventManager.EventStarted -= OnEventStarted;
            MergeCatchEventManager.EventCompleted -= RemoveButterflyEventTaskSlot;
            TutorialController.Started -= OnTutorialStarted;
        });
        // The lesson brings the slot, and points at it.
        const TutorialId Lesson = TutorialId.ButterflyEventLeaderboard;
        if (TutorialController.IsStepCompleted(Lesson) || TutorialController.CurrentTutorialId == Lesson)
            AddButterflyEventTaskSlot(withAnimation: false).Forget();

        void OnEventStarted() => AddButterflyEventTaskSlot(withAnimation: true).Forget();

        void OnTutorialStarted(TutorialId id)
        {
            if (id == Lesson)
                OnEventStarted();
        }
    }

    private async Task AddButterflyEventTaskSlot(bool withAnimation)
    {
        if (_mergeCatchEventTaskSlot != null || !MergeCatchEventManager.IsRunning)
            return;
        // The field is set before the wait, so a second call during the loading stops at the check
        // above. If the loading fails the field is cleared, and a later start can try again.
        var slot = _mergeCatchEventTaskSlot = TakeForLoading<MergeCatchEventTaskSlot>(MergeCatchEventTaskSlot.PoolKey);
        if (!await TryLoad(slot))
        {
            _mergeCatchEventTaskSlot = null;
            return;
        }
        slot.Clicked += OpenLeaderboard;
        slot.Alive.Register(() => slot.Clicked -= OpenLeaderboard);
        GetColumn().Add(slot);
        slot.Show(withAnimation);

        static void OpenLeaderboard() => PopupManager.Open<MergeCatchEventLeaderboardPopup>(null, closeLast: false);
    }

    private void RemoveButterflyEventTaskSlot()
    {
        if (_mergeCatchEventTaskSlot is not { } slot)
            return;
        // Cleared first, so a new event can add its slot while the old one is still hiding. A slot
        // that is still loading is not in the column yet, so it goes through RemoveEntry without
        // an animation.
        _mergeCatchEventTaskSlot = null;
        if (_loadingEntries.Contains(slot))
        {
            RemoveEntry(slot);
            return;
        }
        HoldStill(async opening =>
        {
            await slot.Hide().Ended(opening);
            RemoveFromColumn(slot);
        }).Forget();
    }
}
