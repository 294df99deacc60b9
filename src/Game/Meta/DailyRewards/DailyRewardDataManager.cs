using Lumora.Data;
using Lumora.Online;
using Lumora.Tutorials;

namespace Lumora.Meta;

/// <summary>Counts the days on which the player comes, in a week and in a month. The popup pays the rewards and reports them here.</summary>
public sealed class DailyRewardDataManager : SingletonCloudSavableDataManager<DailyRewardDataManager, DailyRewardsData>
{
    public const int WeekLength = 7;

    private static int _debugDays;

    public static event Action? RewardCollected;
    /// <summary>Raised at each tick of the countdown, with the time until midnight.</summary>
    public static event Action<TimeSpan>? ResetTimerTick;
    public static event Action? ResetTimerElapsed;

    /// <summary>Counts down to midnight. Each day has a new timer, and there is none while the feature is locked.</summary>
    public static Timer? NextRewardTimer { get; private set; }

    public static bool IsDailyRewardsUnlocked => FeaturesUnlockDataManager.IsFeatureUnlockedAndAvailable(FeatureNames.DailyReward);
    public static bool IsAnyDailyRewardAvailable => Config.DailyRewards.Keys.Any(IsWeekDayCanBeCollected);
    /// <summary>Whether the popup has a daily reward to give. A monthly reward alone does not open it.</summary>
    public static bool IsShowAvailable => IsDailyRewardsUnlocked && IsAnyDailyRewardAvailable;
    public static bool IsProgressReset => Config.SettingsData.IsProgressResetAfterDay;
    public static bool IsDebugTimer => Config.SettingsData.IsDebugTimer;

    public static int CompletedWeekDays => Record.CompletedWeekDays;
    public static int CompletedMonthDays => Record.CompletedMonthDays;
    public static int CurrentWeek => Record.CurrentWeek;
    public static IReadOnlyList<int> CollectedWeekDays => Record.CollectedWeekDays;
    public static IReadOnlyList<int> CollectedMonthDays => Record.CollectedMonthDays;

    public static IEnumerable<KeyValuePair<int, DailyRewardConfig>> CurrentWeekDailyRewards =>
        Config.DailyRewards.Where(static day => (day.Key + WeekLength - 1) / WeekLength == CurrentWeek);

    private static DailyRewardsConfig Config => GameConfig.DailyRewardsConfig;
    private static DailyRewardsData Record => Instance.Data;

    public static bool IsAnyRewardAvailable() => IsDailyRewardsUnlocked && (IsAnyDailyRewardAvailable || Config.MonthlyRewards.Keys.Any(IsMonthDayCanBeCollected));

    public static bool IsWeekDayCollected(int day) => Record.CollectedWeekDays.Contains(day);
    public static bool IsMonthDayCollected(int day) => Record.CollectedMonthDays.Contains(day);
    public static bool IsWeekDayCanBeCollected(int day) => day <= CompletedWeekDays && Config.DailyRewards.ContainsKey(day) && !IsWeekDayCollected(day);
    public static bool IsMonthDayCanBeCollected(int day) => day <= CompletedMonthDays && Config.MonthlyRewards.ContainsKey(day) && !IsMonthDayCollected(day);

    public static void Init() => FeaturesUnlockDataManager.WhenUnlocked(FeatureNames.DailyReward, static () =>
    {
        StartTimer();
        CountVisit();
    });

    public static void CollectWeekDay(int day)
    {
        if (IsWeekDayCollected(day))
            return;
        Record.CollectedWeekDays.Add(day);
        if (CurrentWeekDailyRewards.All(static reward => IsWeekDayCollected(reward.Key)))
            Record.CurrentWeek++;
        if (Config.DailyRewards.Keys.All(IsWeekDayCollected) && CompletedWeekDays >= Config.DailyRewards.Count)
            (Record.CollectedWeekDays, Record.CompletedWeekDays, Record.CurrentWeek) = ([], 0, 1);
        Instance.Save();
        Analytics.TrackEvent("week_reward_taken", $"{day}");
        RewardCollected.Raise();
    }

    public static void CollectMonthDay(int day)
    {
        if (IsMonthDayCollected(day))
            return;
        Record.CollectedMonthDays.Add(day);
        if (Config.MonthlyRewards.Keys.All(IsMonthDayCollected) && CompletedMonthDays >= DailyRewardsConfig.MonthCycleLength)
            (Record.CollectedMonthDays, Record.CompletedMonthDays) = ([], 0);
        Instance.Save();
        RewardCollected.Raise();
    }

    /// <summary>Opens the popup if nothing else goes on over the main page, and waits until it has closed.</summary>
    public static Task ShowDailyRewardPopup() => BasePage.TopPage is MainPage && !TutorialController.IsRunning && BasePopup.IsStackEmpty
        ? PopupAsyncManager.OpenAndWaitClose<DailyRewardPopup>()
        : Task.CompletedTask;

    /// <summary>For testers: counts as if the game were launched so many days later.</summary>
    public static void AddDebugDays(int days)
    {
        _debugDays += days;
        Init();
    }

    /// <param name="isNextDay">Whether a new day has begun, whatever the calendar says.</param>
    private static void CountVisit(bool isNextDay = false)
    {
        var (last, now) = (Record.LastEnterTimestamp, NextDayWait.Now + _debugDays * TimeSpan.SecondsPerDay);
        var (lastVisit, visit) = (LocalTime.FromUnixSeconds(last), LocalTime.FromUnixSeconds(now));
        var believed = SavedMoments.Believed("Daily reward", lastVisit, visit);
        var isFromNowhere = believed == DateTime.MinValue;
        // The time never goes backwards, because a clock that was set back would give the same days again.
        Record.LastEnterTimestamp = isFromNowhere ? now : Math.Max(last, now);
        var days = isNextDay || isFromNowhere ? 1 : (visit.Date - believed.Date).Days;
        if (last == 0)
            (Record.CompletedWeekDays, Record.CompletedMonthDays) = (1, 1);
        else if (days > 0)
            OpenNextDay(restartsWeek: days > 1 || IsAnyDailyRewardAvailable);
        else if (believed == lastVisit)
            return;
        Instance.Save();
    }

    private static void OpenNextDay(bool restartsWeek)
    {
        if (restartsWeek)
        {
            var inWholeWeeks = Record.CollectedWeekDays.Count / WeekLength * WeekLength;
            (Record.CollectedWeekDays, Record.CompletedWeekDays) = (Record.CollectedWeekDays[..inWholeWeeks], inWholeWeeks);
        }
        Record.CompletedWeekDays++;
        Record.CompletedMonthDays++;
    }

    private static void StartTimer()
    {
        if (NextRewardTimer is { } old)
        {
            old.Tick -= OnTick;
            old.Break();
        }
        NextRewardTimer = new();
        NextRewardTimer.Tick += OnTick;
        NextRewardTimer.Elapsed += OnMidnight;
        NextRewardTimer.StartTimer(IsDebugTimer ? TimeSpan.FromMinutes(1) : LocalTime.Until(Clock.Now.Date.AddDays(1)));
    }

    private static void OnTick(TimeSpan timeLeft) => ResetTimerTick.Raise(timeLeft);

    private static void OnMidnight()
    {
        // The player may be about to take the day that the popup shows.
        if (BasePopup.IsOpen<DailyRewardPopup>())
            BasePopup.CloseComplete += OnPopupClosed;
        else
            BeginDay();
    }

    private static void OnPopupClosed(BasePopup popup)
    {
        if (popup is not DailyRewardPopup)
            return;
        BasePopup.CloseComplete -= OnPopupClosed;
        BeginDay();
    }

    private static void BeginDay()
    {
        CountVisit(isNextDay: IsDebugTimer);
        ResetTimerElapsed.Raise();
        StartTimer();
    }
}
