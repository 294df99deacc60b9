/*
 * Covers the daily challenge from two sides. Tend gives the player a tap on the challenge's slot
 * in the board's task list, or null so that the caller can choose another move. Show makes
 * progress in the challenge by direct calls and opens the popup through the same slot, once for
 * each of two states. Play is not overridden, so a popup that Tend has opened is left by the back
 * key.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.Playthrough;

public sealed class DailyChallengeScreen : KnownScreen<DailyChallengePopup>
{
    /// <summary>The player's move on the board: collects the full reward, or looks at a challenge that is new. Null if there is neither.</summary>
    public static Task? Tend(SensiblePlayer she, TasksMechanics strip)
    {
        if (strip is not { DailyChallengeTaskSlot: { } slot, CanBeUpdated: true } || SensiblePlayer.IsHeldUp)
            return null;
        const string Merges = ChallengeTasksManager.MergeItems;
        // A finished challenge is settled first, so the check for a new one below is reached only
        // while the challenge is unfinished.
        if (DailyChallengeDataManager.IsCollected)
            return Tap(Deeds.ChallengeReward, slot.CompleteButton, static () => DailyChallengeDataManager.IsRewardCollected);
        // Three merges done and none seen make a tap on the slot; three done and two seen give
        // null.
        return DailyChallengeDataManager.GetTaskCompletedAmount(Merges) > 0 && DailyChallengeDataManager.GetLastSeenTaskCompletedAmount(Merges) == 0
            ? Tap(Deeds.ChallengeSeen, slot, static () => !BasePopup.IsStackEmpty)
            : null;

        async Task Tap(string deed, Component thing, Func<bool> hasWorked)
        {
            // The list scrolls to the whole slot even when the tap is meant for its button,
            // because a slot out of sight can't be tapped.
            await she.ScrollTo(slot, strip.TaskList);
            await she.Do(deed, thing.Name, 1, () => she.Tap(thing), hasWorked);
        }
    }

    public override async Task Show(Tour tour)
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.DailyTasks, forced: true);
        await tour.She.PlayUntil(static () => SensiblePlayer.Facing is MergePage);
        var strip = GameService.MainGameContainer.GameController!.GetMechanics<TasksMechanics>()!;
        DailyChallengeDataManager.CompleteTask(ChallengeTasksManager.CompleteTasks);
        DailyChallengeDataManager.CompleteTask(ChallengeTasksManager.MergeItems, 1000);
        await tour.Picture<MergePage>("challenge-line", rest: 0.8);
        await ShowPopup("open");
        DailyChallengeDataManager.CompleteTask(ChallengeTasksManager.CompleteTasks, 1000);
        // Gems get their progress only now, so the pictures named "open" show that task untouched.
        DailyChallengeDataManager.CompleteTask(ChallengeTasksManager.SpendGems, 1000);
        await ShowPopup("done");

        async Task ShowPopup(string state)
        {
            await SensiblePlayer.Await("The task's line stays", () => strip.CanBeUpdated);
            await tour.She.ScrollTo(strip.DailyChallengeTaskSlot!, strip.TaskList);
            await tour.Picture<MergePage>($"challenge-{state}");
            strip.DailyChallengeTaskSlot!.OnClick();
            await tour.Picture<DailyChallengePopup>(state);
            await Popup.CloseAllAsync();
        }
    }
}
