/*
 * Brings the butterfly slot onto the order strip when the event starts or its lesson begins, and
 * takes it away when the event is completed. Start connects these signals, and TryCome and Leave
 * do the work, with View telling whether a slot is there.
 */
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Events;

/// <summary>Puts the butterfly count on the order strip while the event runs.</summary>
public sealed class ButterfliesEntry : ColumnEntry<MergeCatchEventTaskSlot>
{
    protected override int Row => 1;

    protected override bool IsOn(MergeSettings settings) => settings.IsButterflyEventEnabled && MergeCatchEventManager.IsUnlocked;

    protected override void Start()
    {
        MergeCatchEventManager.EventStarted += OnEventStarted;
        MergeCatchEventManager.EventCompleted += Leave;
        TutorialController.Started += OnTutorialStarted;
        // The handlers sit on static events that outlive this entry, so they must be removed at
        // closing.
        AtClose(() =>
        {
            MergeCatchEventManager.EventStarted -= OnEventStarted;
            MergeCatchEventManager.EventCompleted -= Leave;
            TutorialController.Started -= OnTutorialStarted;
        });
        // In the player's first count, the lesson brings the slot and points at it.
        const TutorialId Lesson = TutorialId.ButterflyEventLeaderboard;
        // Until the lesson has been completed or is running, the slot stays away, even if the
        // event runs.
        if (TutorialController.IsStepCompleted(Lesson) || TutorialController.CurrentTutorialId == Lesson)
            TryCome().Forget();

        void OnEventStarted() => TryCome().Forget();

        void OnTutorialStarted(TutorialId id)
        {
            if (id == Lesson)
                OnEventStarted();
        }
    }

    private async Task TryCome()
    {
        // The order matters: nothing is loaded if a slot is there or no event runs.
        if (View != null || !MergeCatchEventManager.IsRunning || !await ComeWhenLoaded(MergeCatchEventTaskSlot.PoolKey))
            return;
        var slot = View!;
        slot.Clicked += OpenLeaderboard;
        // The slot comes from a pool, and a handler left on it would still fire in its next use.
        slot.Alive.Register(() => slot.Clicked -= OpenLeaderboard);

        static void OpenLeaderboard() => PopupManager.Open<MergeCatchEventLeaderboardPopup>(null, closeLast: false);
    }

    private void Leave()
    {
        if (View is not { } slot)
            return;
        // A slot that is still loading goes at once, without the hiding animation.
        if (IsLoading)
        {
            Go();
            return;
        }
        Orders.HoldStill(async opening =>
        {
            await slot.Hide().Ended(opening);
            // If the opening was cancelled during the animation, this throws and Go is skipped.
            opening.ThrowIfCancellationRequested();
            Go();
        }).Forget();
    }
}
