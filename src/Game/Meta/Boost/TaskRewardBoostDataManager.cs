using Lumora.Data;
using Lumora.Online;
using Lumora.Tutorials;
using ProtoBuf;
using static Lumora.Merge.TaskGenerationSystemDataManager;

namespace Lumora.Meta;

/// <summary>Decides for each claimed order whether its bucks may be multiplied for a video, and asks the player.</summary>
public sealed class TaskRewardBoostDataManager : SingletonCloudSavableDataManager<TaskRewardBoostDataManager, TaskRewardBoostDataManager.BoostRewardData>
{
    [ProtoContract]
    public sealed class BoostRewardData
    {
        [ProtoMember(1)] public int DailyOpenedCount;
        /// <summary>The local midnight at which the counts of the day end.</summary>
        [ProtoMember(2)] public DateTime RewardBoostResetTime;
        [ProtoMember(3)] public int TaskCompletedCountPerDay;
    }

    private static int _tasksLeftBeforeShow, _tasksCompletedPerSession;

    public static bool IsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.BucksTaskRewardADBoostPopUp);
    public static TaskRewardBoostConfig Config => GameConfig.TaskRewardBoostConfig;

    /// <summary>Whether the day's number of offers is not used up. The first call on a new day resets the counts and saves them.</summary>
    public static bool IsAvailable
    {
        get
        {
            var midnight = Clock.Now.Date.AddDays(1);
            if (SavedMoments.Believed("Reward boost", Record.RewardBoostResetTime, midnight) <= Clock.Now)
            {
                Instance.Data = new() { RewardBoostResetTime = midnight };
                Instance.Save();
            }

            return Record.DailyOpenedCount < Config.AmountPerDay;
        }
    }

    private static BoostRewardData Record => Instance.Data;

    private static bool TaskCompletedCountTrigger =>
        Record.TaskCompletedCountPerDay >= Config.TaskCompletedCountTriggerPerDay && _tasksCompletedPerSession >= Config.TaskCompletedCountTriggerPerSession;

    /// <summary>Offers to multiply the order's bucks, if that is due. Called for every claimed order, which is counted afterwards.</summary>
    public static async Task<(bool IsShown, int Multiplier)> TryShowRewardBoostPopup(TaskData task)
    {
        var (isDue, multiplier) = (IsDue(task), 1);
        if (isDue)
        {
            multiplier = await ShowPopup(task);
            _tasksLeftBeforeShow = Config.CooldownTrigger;
        }

        _tasksLeftBeforeShow--;
        _tasksCompletedPerSession++;
        Record.TaskCompletedCountPerDay++;
        // The frame in which an order is delivered does not wait for the disk.
        DataFolder.WriteBehind();
        Instance.Save();
        return (isDue, multiplier);
    }

    /// <summary>Opens the offer and waits until it has closed. Returns the multiplier, which is 1 unless the player has accepted.</summary>
    public static async Task<int> ShowPopup(TaskData task)
    {
        Record.DailyOpenedCount++;
        Instance.Save();
        var multiplier = 1;
        var offer = new RewardBoostPopup.RewardBoostPopupParam { TaskData = task, RewardApplied = factor => multiplier = factor };
        await PopupAsyncManager.OpenAndWaitClose<RewardBoostPopup>(offer);
        return multiplier;
    }

    private static bool IsDue(TaskData task) =>
        IsUnlocked && IsAvailable && TaskCompletedCountTrigger && _tasksLeftBeforeShow < 1
        && task.MainReward is { HasCurrencyReward: true, Currency.Currency: Currency.Bucks }
        && RewardAdsPlacement.merge_reward_boost.IsAvailable() && BasePopup.IsStackEmpty && !TutorialController.IsRunning;
}
