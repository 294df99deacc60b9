/*
 * Show collects the week's rewards day by day and pictures the popup after two, three and seven
 * completed days, each time with a tooltip and the taking of the reward. Play takes the waiting
 * reward, and idles only when none is left and the player is held up.
 */
using Lumora.Data;
using Lumora.Meta;

namespace Lumora.Playthrough;

/// <summary>The daily reward. The player takes it as it is.</summary>
public sealed class DailyRewardScreen : KnownScreen<DailyRewardPopup>
{
    public override async Task Show(Tour tour)
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.DailyReward, forced: true);
        // The first day's reward may already be taken.
        foreach (var (day, name) in new[] { (2, "second"), (3, "third"), (7, "seventh") })
        {
            // The count of completed days is also the index of the next one. If one day is already
            // taken, index 1 is collected for the second day, index 2 for the third, and indexes 3
            // to 6 for the seventh.
            while (DailyRewardDataManager.CompletedWeekDays < day)
            {
                DailyRewardDataManager.CollectWeekDay(DailyRewardDataManager.CompletedWeekDays);
                DailyRewardDataManager.AddDebugDays(1);
            }
            await tour.OpenPopup<DailyRewardPopup>(name, rest: 4);
            // Picks the first monthly stage later than day 7, 8 or 12 in the three rounds.
            await tour.She.Tap(BasePopup.Top!.AllBelow<MonthRewardStageView>().First(stage => stage.Day > 5 + day));
            await tour.Picture<DailyRewardPopup>($"{name}-tooltip");
            Merge.TooltipManager.DoHide();
            BasePopup.Top!.BackPressed();
            await tour.Picture<DailyRewardPopup>($"{name}-taking", rest: 1.3);
            // The next round opens the popup anew, so this one must be gone first.
            await SensiblePlayer.Await("The daily reward stays open", static () => BasePopup.IsStackEmpty);
        }
    }

    protected override Task Play(SensiblePlayer she, DailyRewardPopup view) => !DailyRewardDataManager.IsAnyDailyRewardAvailable && SensiblePlayer.IsHeldUp
        ? she.Idle("seconds watching the daily gift")
        : she.Do(Deeds.DailyGift, $"day {view.RewardView?.Day}", 1.5, () => Take(she, view), () => !DailyRewardDataManager.IsAnyDailyRewardAvailable || SensiblePlayer.OpenSdkScreen != null);

    /// <summary>
    /// Without an active collect button, the way back is what takes the reward, and it has the same
    /// signs of success.
    /// </summary>
    private static Task Take(SensiblePlayer she, DailyRewardPopup view) => view.CollectButton.Object.Active ? she.Tap(view.CollectButton)
        : she.GoBack(static () => !DailyRewardDataManager.IsAnyDailyRewardAvailable || SensiblePlayer.OpenSdkScreen != null);
}
